/*
 * Checks the date field against the Android picker's open call: the limits it is given, the day it
 * hands back, and clearing.
 */
import { DateTimePickerAndroid } from '@react-native-community/datetimepicker'
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { useState } from 'react'
import { dayText } from '#/core/format/time'
import { DateField } from './DateField'

/**
 * Holds the value as a real parent would, so that a choice shows up in the button's name.
 */
function Field() {
  const [day, setDay] = useState('2026-03-07')
  return <DateField label="To" value={day} earliest="2026-03-01" onChange={setDay} />
}

test('a day is chosen in the calendar, up to today, and can be taken back', async () => {
  await render(<Field />)
  await fireEvent.press(screen.getByRole('button', { name: 'To: 2026-03-07' }))
  await waitFor(() => expect(DateTimePickerAndroid.open).toHaveBeenCalled())
  const { value, minimumDate, maximumDate, onValueChange } = jest.mocked(DateTimePickerAndroid.open).mock
    .lastCall![0]
  expect([value, minimumDate!, maximumDate!].map(dayText)).toEqual([
    '2026-03-07',
    '2026-03-01',
    dayText(new Date()),
  ])
  // Months count from 0, so 2 is March. The late hour shows that the time of day doesn't shift the
  // result.
  await act(async () => onValueChange!({} as never, new Date(2026, 2, 2, 23, 59)))
  screen.getByRole('button', { name: 'To: 2026-03-02' })
  await fireEvent.press(screen.getByRole('button', { name: 'Clear' }))
  screen.getByText('YYYY-MM-DD')
})
