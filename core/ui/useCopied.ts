import { useEffect, useState } from 'react'
import { AccessibilityInfo } from 'react-native'
import { copyText } from '#/core/platform/clipboard'
import { useTranslation } from '#/core/texts/i18n'

/** For a copy button that says "Copied" for a moment. */
export function useCopied(milliseconds = 2000) {
  const { t } = useTranslation()
  const [times, setTimes] = useState(0)
  const [copied, setCopied] = useState(false)
  useEffect(() => {
    if (times === 0) return undefined
    const fade = setTimeout(() => setCopied(false), milliseconds)
    return () => clearTimeout(fade)
  }, [times, milliseconds])
  return {
    copied,
    copy(text: string, options?: { sensitive?: boolean }): void {
      if (text === '') return
      void copyText(text, options).then(() => {
        setCopied(true)
        AccessibilityInfo.announceForAccessibility(t('common.copied'))
        setTimes((before) => before + 1)
      })
    },
  }
}
