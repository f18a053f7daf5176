import { dayText } from '#/core/format/time'
import type { DayChoice } from './datePicker'

// A browser's date field works in UTC, the rest of the app on this phone's clock.
const fromField = (day: Date) => new Date(day.getUTCFullYear(), day.getUTCMonth(), day.getUTCDate())
const written = (day: Date | undefined) => (day ? dayText(day) : '')

/** Uses a hidden field that exists only while the calendar is open. */
export function pickDay({ day, earliest, latest }: DayChoice): Promise<Date | undefined> {
  return new Promise((resolve) => {
    const field = document.createElement('input')
    // Browsers report only a change, and open without a value on today: so today can be chosen, too.
    const value = written(day) === written(new Date()) ? '' : written(day)
    Object.assign(field, { type: 'date', value, min: written(earliest), max: written(latest) })
    field.style.cssText = 'position:fixed;top:50%;left:16px;width:1px;height:1px;opacity:0'
    let changed = false
    const end = () => {
      field.onblur = null
      resolve(changed && field.valueAsDate && field.validity.valid ? fromField(field.valueAsDate) : undefined)
      field.remove()
    }
    field.onchange = () => {
      changed = true
      end()
    }
    field.onblur = end
    document.body.append(field)
    field.focus()
    field.showPicker()
  })
}
