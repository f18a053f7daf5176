import type { ReactNode } from 'react'
import { type StyleProp, type TextStyle } from 'react-native'
import { Span } from './text'

const NAME = '[A-Za-z][A-Za-z0-9_-]*'
const PAIR = new RegExp(`<(${NAME})>([\\s\\S]*?)</\\1>`, 'g')
const STRAY_TAG = new RegExp(`</?${NAME}>|<${NAME}\\s*/>`, 'g')

const withoutTags = (text: string) => text.replace(STRAY_TAG, '')

interface Run {
  text: string
  /** The name of the tag around this run, if any. */
  tag?: string
}

/** The runs of a translated text such as "I agree to the <terms>Terms of Service</terms>". */
export function taggedRuns(text: string): Run[] {
  const runs: Run[] = []
  let end = 0
  for (const pair of text.matchAll(PAIR)) {
    if (pair.index > end) runs.push({ text: withoutTags(text.slice(end, pair.index)) })
    runs.push({ tag: pair[1]!, text: withoutTags(pair[2] ?? '') })
    end = pair.index + pair[0].length
  }
  if (end < text.length) runs.push({ text: withoutTags(text.slice(end)) })
  return runs
}

/** The `taggedRuns` as children for a `Text`, the tagged ones in `style`. */
export const renderTagged = (text: string, style: StyleProp<TextStyle>): ReactNode[] =>
  taggedRuns(text).map((run, index) =>
    run.tag === undefined ? (
      run.text
    ) : (
      <Span key={index} style={style}>
        {run.text}
      </Span>
    ),
  )
