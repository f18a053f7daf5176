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

const timers = () => new Promise((run) => setTimeout(run))

test.each(['open', 'about to open'])(
  'a calendar that was %s when the app was left is gone on return, and the next one opens',
  async (state) => {
    const calendars = openCalendars()
    for (let times = 0; times < 2; times++) {
      const chosen = pickDay({ day: new Date() })
      if (state === 'open') await timers()
      expect(calendars.isShown()).toBe(state === 'open')
      calendars.go('background')
      calendars.go('active')
      await timers()
      expect([await chosen, calendars.isShown()]).toEqual([undefined, false])
    }
  },
)
