import { DateTimePickerAndroid } from '@react-native-community/datetimepicker'
import { AppState, type AppStateStatus } from 'react-native'
import { pickDay } from './datePicker'

/** Like Android's calendar: dismissed in the background, it shows again with the app, and no other one opens. */
function openCalendars() {
  let shown: { onDismiss?: (() => void) | undefined } | undefined
  let inFront = true
  jest.mocked(DateTimePickerAndroid.open).mockImplementation((calendar) => void (shown ??= calendar))
  jest.mocked(DateTimePickerAndroid.dismiss).mockImplementation(async () => {
    const closed = shown
    if (inFront) shown = undefined
    closed?.onDismiss?.()
    return true
  })
  const listeners = new Set<(state: AppStateStatus) => void>()
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_type, listener) => {
    listeners.add(listener)
    return { remove: () => listeners.delete(listener) }
  })
  return {
    isShown: () => shown !== undefined,
    go(state: AppStateStatus) {
      inFront = state === 'active'
      for (const listener of [...listeners]) listener(state)
    },
  }
}

test('a calendar that was open when the app was left is closed on return, and the next one opens', async () => {
  const calendars = openCalendars()
  for (let times = 0; times < 2; times++) {
    const chosen = pickDay({ day: new Date() })
    expect(calendars.isShown()).toBe(true)
    calendars.go('background')
    calendars.go('active')
    expect([await chosen, calendars.isShown()]).toEqual([undefined, false])
  }
})
