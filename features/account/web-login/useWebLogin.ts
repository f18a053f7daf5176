import { useLocalSearchParams } from 'expo-router'
import { useEffect, useRef, useState } from 'react'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { leaveScreen } from '#/core/ui/leaveScreen'
import { parseSid } from './webLoginRules'

/** Finds the log-in to approve: by the camera, or named by the link that opened the screen. */
export function useWebLogin() {
  const { t } = useTranslation()
  const { sid: linked } = useLocalSearchParams()
  const fromLink = linked ? parseSid(`?sid=${String(linked)}`) : undefined
  const [sessionId, setSessionId] = useState(fromLink)
  const [scanning, setScanning] = useState(!linked)
  if (sessionId === undefined && fromLink !== undefined) {
    setSessionId(fromLink)
    setScanning(false)
  }
  const left = useRef(false)

  const leave = () => {
    // A second tap would take the screen below away, too.
    if (!left.current) leaveScreen()
    left.current = true
  }
  const tellNotACode = () =>
    showAlert(t('scan.invalidTitle'), t('scan.invalidBody'), [
      { text: t('scan.scanAgain'), onPress: () => setScanning(true) },
      { text: t('common.cancel'), style: 'cancel', onPress: leave },
    ])
  useEffect(() => {
    if (linked && fromLink === undefined && sessionId === undefined) tellNotACode()
    // Once for every link.
    // eslint-disable-next-line react/exhaustive-deps
  }, [linked])

  return {
    sessionId,
    scanning,
    onScan(text: string) {
      const found = parseSid(text)
      setScanning(false)
      setSessionId(found)
      if (found === undefined) tellNotACode()
    },
    openScanner: () => setScanning(true),
    closeScanner: () => {
      setScanning(false)
      if (sessionId === undefined) leave()
    },
    leave,
  }
}
