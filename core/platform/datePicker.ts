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
    // Left open, the calendar would lie above the lock screen. Closed in the background, it would come back each time.
    const returning = AppState.addEventListener('change', (state) => {
      if (state === 'active') void DateTimePickerAndroid.dismiss('date')
    })
    const end = (chosen?: Date) => {
      returning.remove()
      resolve(chosen)
    }
    DateTimePickerAndroid.open({
      mode: 'date',
      value: day,
      minimumDate: earliest,
      maximumDate: latest,
      onValueChange: (_event, chosen) => end(chosen),
      onDismiss: () => end(),
      onError: () => end(),
    })
  })
}
