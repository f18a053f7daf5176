import type { ReactNode } from 'react'
import { Text, type StyleProp, type TextStyle } from 'react-native'

const NAME = '[A-Za-z][A-Za-z0-9_-]*'
const PAIR = new RegExp(`<(${NAME})>([\\s\\S]*?)</\\1>`, 'g')
const STRAY_TAG = new RegExp(`</?${NAME}>|<${NAME}\\s*/>`, 'g')

const withoutTags = (text: string) => text.replace(STRAY_TAG, '')

/**
 * The runs of a translated text such as "Code sent to <b>{email}</b>", to be put inside a text block. Every tagged
 * run gets the same style, whatever the tag's name.
 */
export function renderTagged(text: string, style: StyleProp<TextStyle>): ReactNode[] {
  const runs: ReactNode[] = []
  let end = 0
  for (const pair of text.matchAll(PAIR)) {
    if (pair.index > end) runs.push(withoutTags(text.slice(end, pair.index)))
    runs.push(
      <Text key={pair.index} style={style}>
        {withoutTags(pair[2] ?? '')}
      </Text>,
    )
    end = pair.index + pair[0].length
  }
  if (end < text.length) runs.push(withoutTags(text.slice(end)))
  return runs
}
