import { useEffect, useState } from 'react'
import { copyText } from '#/core/platform/clipboard'

/** For a copy button that says for two seconds that it has done its work. */
export function useCopied(): { copied: boolean; copy: (text: string) => void } {
  const [times, setTimes] = useState(0)
  const [copied, setCopied] = useState(false)
  useEffect(() => {
    if (times === 0) return undefined
    const fade = setTimeout(() => setCopied(false), 2000)
    return () => clearTimeout(fade)
  }, [times])
  return {
    copied,
    copy(text) {
      if (text === '') return
      void copyText(text).then(() => {
        setCopied(true)
        setTimes((before) => before + 1)
      })
    },
  }
}
