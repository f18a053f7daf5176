/*
 * Proves that the lock is checked when a button is pressed, not when the alert is shown: the same
 * button does nothing while locked and acts after unlocking.
 */
import { Alert } from 'react-native'
import { useAppLock } from '#/core/session/appLock'
import { showAlert } from './alert'

test("an alert left open can't be answered above the lock screen", () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {})
  const release = jest.fn()
  showAlert('Release the coins?', 'The buyer gets them at once.', [
    { text: 'Cancel', style: 'cancel' },
    { text: 'Release', onPress: release },
  ])
  // The buttons are the third argument, and index 1 is "Release".
  const press = () => alert.mock.calls[0]?.[2]?.[1]?.onPress?.()

  useAppLock.setState({ enabled: true, locked: true })
  press()
  expect(release).not.toHaveBeenCalled()
  useAppLock.setState({ locked: false })
  press()
  expect(release).toHaveBeenCalledTimes(1)
})
