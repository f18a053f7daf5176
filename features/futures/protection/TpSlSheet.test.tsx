/*
 * Runs the take-profit and stop-loss sheet against a simulated exchange whose answers can be held
 * back, refused or lost. The tests follow a save through the moments when the sheet has been
 * closed, opened again or given another position before the answer arrives. They watch `onClose`,
 * the typed texts and the requests sent, since a late answer must neither close the wrong sheet
 * nor wipe what was typed.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native'
import { exchange, findToast, openScreen, press, pressHastily, sentTo } from '#/core/testing/openScreen'
import { normalizePosition } from '#/features/futures/rules/positions'
import { TpSlSheet } from './TpSlSheet'

/**
 * Without a position the sheet is closed. No list of positions is passed, so the sheet keeps to
 * the one it was opened with.
 */
const sheet = (position: unknown, onClose: () => void) => (
  <TpSlSheet position={position ? normalizePosition(position) : undefined} onClose={onClose} />
)

test('the sheet stays open when only a part of the orders took a level, and says so', async () => {
  // Each of the three orders gets its own request, so one can fail while the others take the
  // level. Only the first has a leg, and its stop fills the field.
  const position = {
    id: 7001,
    symbol: 'BTC',
    orderIds: [7001, 7002, 9],
    tpSlLegs: [{ orderId: 7001, sl: 60000 }],
  }
  const onClose = jest.fn()
  await openScreen(sheet(position, onClose))
  expect(screen.getByText('BTC/USDT')).toBeOnTheScreen()
  expect(screen.getByLabelText('Stop Loss').props.value).toBe('60000')
  await fireEvent.changeText(screen.getByLabelText('Take Profit'), '70000')
  await press('Save')
  await screen.findByText('2 of 3 updated, 1 failed: This position is closed.')
  expect(onClose).not.toHaveBeenCalled()
  expect(screen.getByLabelText('Take Profit').props.value).toBe('70000')
})

test('an answer that comes late leaves the sheet of another position open', async () => {
  const onClose = jest.fn()
  const { show } = await openScreen(sheet({ id: 7001, symbol: 'BTC' }, onClose))
  // The answer is held until `let-go`, which leaves time to change the position while the save is
  // under way.
  exchange.tell('fault', { path: '/tx/futures/reset-tpsl', held: true })
  await press('Save')
  // Another position has another key, so the form mounts anew with its own state, though both
  // share one `onClose`.
  await show(sheet({ id: 7002, symbol: 'ETH' }, onClose))
  await fireEvent.changeText(screen.getByLabelText('Take Profit'), '4000')
  exchange.tell('let-go')
  // After a success the positions are read.
  await waitFor(() => expect(sentTo('/tx/futures/position-list')).toHaveLength(1))
  expect(onClose).not.toHaveBeenCalled()
  expect(screen.getByLabelText('Take Profit').props.value).toBe('4000')

  // Exactly one call in all: it belongs to this save, so the earlier answer never closed the
  // sheet.
  await press('Save')
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1))
})

test('a sheet closed while it saves still tells of a refusal, and waits for the end when opened again', async () => {
  const onClose = jest.fn()
  const [opened, closed] = [sheet({ id: 7001, symbol: 'BTC' }, onClose), sheet(undefined, onClose)]
  const save = async (stopLoss: string) => {
    await fireEvent.changeText(screen.getByLabelText('Stop Loss'), stopLoss)
    await press('Save')
  }
  const { show } = await openScreen(opened)
  exchange.tell('fault', { path: '/tx/futures/reset-tpsl', held: true, code: 500, message: 'Refused.' })
  await save('61000')
  // This unmounts the form, so the refusal can no longer appear in it and has to come as a toast.
  await show(closed)
  exchange.tell('let-go')
  await findToast(/Refused\.$/)

  await show(opened)
  exchange.tell('fault', { path: '/tx/futures/reset-tpsl', held: true })
  await save('62000')
  await show(closed)
  await show(opened)
  // The new form takes its text from the save still under way. With the old level in the field,
  // the user would believe that the change was lost.
  expect(screen.getByLabelText('Stop Loss', { includeHiddenElements: true }).props.value).toBe('62000')
  expect(screen.getByRole('button', { name: 'Save' })).toBeBusy()
  exchange.tell('let-go')
  // The sheet was opened again meanwhile, so it stays open.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Save' })).toBeEnabled())
  expect(onClose).not.toHaveBeenCalled()
})

test('a stop whose answer was lost may stand: nobody is told that it failed, and hasty presses send nothing more', async () => {
  await openScreen(sheet({ id: 7001, symbol: 'BTC' }, jest.fn()))
  await fireEvent.changeText(screen.getByLabelText('Stop Loss'), '61000')
  exchange.tell('fault', { path: '/tx/futures/reset-tpsl', lose: 'answer' })
  await press('Save')
  await pressHastily('Save')
  await screen.findByText(/This may have gone through\. Check your recent records/)
  // A lost answer is thrown before the count of failures is put into words, because the stop may
  // have been set.
  expect(screen.queryByText(/1 failed/)).toBeNull()
  await pressHastily('Save')
  expect(sentTo('/tx/futures/reset-tpsl')).toHaveLength(1)
})
