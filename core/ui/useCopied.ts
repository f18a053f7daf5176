import { useState } from 'react'
import { AccessibilityInfo } from 'react-native'
import { copyText } from '#/core/platform/clipboard'
import { useTranslation } from '#/core/texts/i18n'
import { useFadeOut } from './useFadeOut'

/** For a copy button that says "Copied" for a moment. */
export function useCopied(milliseconds = 2000) {
  const { t } = useTranslation()
  /** How often the text was copied, and 0 again after a moment. */
  const [times, setTimes] = useState(0)
  useFadeOut(times, milliseconds, () => setTimes(0))
  return {
    copied: times > 0,
    copy(text: string, options?: { sensitive?: boolean }): void {
      if (text === '') return
      void copyText(text, options).then(() => {
        AccessibilityInfo.announceForAccessibility(t('common.copied'))
        setTimes((before) => before + 1)
      })
    },
  }
}
