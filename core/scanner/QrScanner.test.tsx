/*
 * Runs the scanner against a mocked camera, to check which codes reach `onScan` and how the
 * question for permission goes on. `see` plays a code before the camera, while the mocked
 * permission calls play the system's answers. The second test also holds the listener for
 * `AppState`, to play the return from the settings.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { Camera, CameraView } from 'expo-camera'
import { AppState, Linking, type AppStateStatus } from 'react-native'
import { openScreen, press } from '#/core/testing/openScreen'
import { QrScanner } from './QrScanner'

jest.mock('expo-camera', () => ({
  Camera: { getCameraPermissionsAsync: jest.fn(), requestCameraPermissionsAsync: jest.fn() },
  CameraView: jest.fn(() => null),
}))
const system = jest.mocked(Camera)
const permission = (granted: boolean, canAskAgain = true) => ({ granted, canAskAgain }) as never
/**
 * Calls the handler from the latest render of `CameraView`, which can still be reached once the
 * scanner is told to hide.
 */
const see = (data: string) =>
  act(async () => jest.mocked(CameraView as never as jest.Mock).mock.lastCall![0].onBarcodeScanned({ data }))

test('hands over the first code with something in it, once for every opening', async () => {
  system.getCameraPermissionsAsync.mockResolvedValue(permission(true))
  const onScan = jest.fn()
  const scanner = (visible: boolean) => <QrScanner visible={visible} onClose={() => {}} onScan={onScan} />
  const { show } = await openScreen(scanner(true), { signedIn: false })
  await screen.findByText('Point your camera at the QR code')
  // An empty text must not use up the one delivery of this opening.
  await see('')
  // The spaces have to arrive too, as the text is handed over unchanged.
  await see(' first ')
  await see('second')
  await show(scanner(false))
  // Dropped because the page is no longer visible.
  await see('while it closes')
  await show(scanner(true))
  // Arrives only if the page was mounted anew, with nothing delivered yet.
  await see('third')
  expect(onScan.mock.calls).toEqual([[' first '], ['third']])
})

test('asks until the system asks no more, then once more before its settings, and sees what was changed there', async () => {
  let comeBack: (state: AppStateStatus) => void = () => {}
  const spy = jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    // Kept so that the test can report the app as active later on.
    comeBack = listener
    return { remove() {} }
  })
  const openSettings = jest.spyOn(Linking, 'openSettings').mockResolvedValue()
  // Refused, but the system may still ask, so opening the scanner leads straight to its question.
  system.getCameraPermissionsAsync.mockResolvedValueOnce(permission(false))
  system.requestCameraPermissionsAsync
    .mockResolvedValueOnce(permission(false))
    .mockResolvedValue(permission(false, false))
  const onClose = jest.fn()
  await openScreen(<QrScanner visible onClose={onClose} onScan={() => {}} />, { signedIn: false })
  await screen.findByRole('button', { name: 'Open Settings' })
  // The first refusal allowed another question and the second did not, which ends the loop.
  expect(system.requestCameraPermissionsAsync).toHaveBeenCalledTimes(2)
  system.getCameraPermissionsAsync.mockResolvedValue(permission(false, false))
  await press('Open Settings')
  // The press only starts the work: the permission is read and asked for before the settings open.
  await waitFor(() => expect(openSettings).toHaveBeenCalled())
  // The third question is the one last try before the settings.
  expect(system.requestCameraPermissionsAsync).toHaveBeenCalledTimes(3)
  expect(screen.queryByRole('button', { name: 'Grant Camera Permission' })).toBeNull()

  system.getCameraPermissionsAsync.mockResolvedValue(permission(true))
  // Coming to the front reads the permission again, without a press.
  await act(async () => comeBack('active'))
  await waitFor(() => expect(screen.queryByText('Camera access needed')).toBeNull())
  await fireEvent.press(screen.getByRole('button', { name: 'Close' }))
  expect(onClose).toHaveBeenCalledTimes(1)
  spy.mockRestore()
})
