import { useRef, useState } from 'react'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { leaveScreen } from '#/core/ui/leaveScreen'
import { parseSid } from './webLoginRules'

/**
 * Only the scanner finds the log-in to approve. A link could name somebody else's, and open this page below a finger
 * that is about to tap.
 */
export function useWebLogin() {
  const { t } = useTranslation()
  const [sessionId, setSessionId] = useState<string>()
  const [scanning, setScanning] = useState(true)
  const left = useRef(false)

  const leave = () => {
    // A second tap would take the screen below away, too.
    if (!left.current) leaveScreen()
    left.current = true
  }
  return {
    sessionId,
    scanning,
    onScan(text: string) {
      const found = parseSid(text)
      setScanning(false)
      setSessionId(found)
      if (found !== undefined) return
      showAlert(t('scan.invalidTitle'), t('scan.invalidBody'), [
        { text: t('scan.scanAgain'), onPress: () => setScanning(true) },
        { text: t('common.cancel'), style: 'cancel', onPress: leave },
      ])
    },
    openScanner: () => setScanning(true),
    closeScanner: () => {
      setScanning(false)
      if (sessionId === undefined) leave()
    },
    leave,
  }
}
