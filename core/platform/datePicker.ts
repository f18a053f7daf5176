import { DateTimePickerAndroid } from '@react-native-community/datetimepicker'
import { AppState } from 'react-native'

export interface DayChoice {
  /** Where the calendar opens. */
  day: Date
  earliest?: Date | undefined
  latest?: Date | undefined
}

/** The phone's own calendar. Returns nothing when the user closes it without a choice. */
export function pickDay({ day, earliest, latest }: DayChoice): Promise<Date | undefined> {
  return new Promise((resolve) => {
    // Opened in the background, the calendar would end the app. Timers wait until the app is in front.
    const opening = setTimeout(() =>
      DateTimePickerAndroid.open({
        mode: 'date',
        value: day,
        minimumDate: earliest,
        maximumDate: latest,
        onValueChange: (_event, chosen) => end(chosen),
        onDismiss: () => end(),
        onError: () => end(),
      }),
    )
    // Left open, the calendar would lie above the lock screen. Closed in the background, it would come back each time.
    const returning = AppState.addEventListener('change', (state) => {
      if (state !== 'active') return
      void DateTimePickerAndroid.dismiss('date')
      end()
    })
    const end = (chosen?: Date) => {
      clearTimeout(opening)
      returning.remove()
      resolve(chosen)
    }
  })
}
