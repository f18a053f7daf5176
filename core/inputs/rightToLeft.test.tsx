import { fireEvent, render, screen } from '@testing-library/react-native'
import { I18nManager, StyleSheet, type TextStyle } from 'react-native'

// A phone that started in Arabic. Some of the app looks at this only once, while it is loaded.
jest.replaceProperty(I18nManager, 'isRTL', true)
const { Span, Text } = require('#/core/ui/text') as typeof import('#/core/ui/text')
const { CodeField, TextField } = require('./fields') as typeof import('./fields')
const { Stepper } = require('./Stepper') as typeof import('./Stepper')

const looks = (element: { props: { style?: unknown } }) =>
  StyleSheet.flatten(element.props.style as TextStyle)

test('digits that people type or copy keep their order, on the side where they stood', async () => {
  await render(
    <>
      <Text selectable>4401 7782 1903</Text>
      <Text selectable style={{ textAlign: 'right' }}>
        GB29 0001
      </Text>
      <TextField label="Account" value="4401 7782" />
      <CodeField label="Code" value="123456" onCode={() => {}} />
      <Stepper label="Price" value="-2" onChangeText={() => {}} />
      <TextField label="Address" placeholder="0xabc123… או base58" />
    </>,
  )
  // In a box that is laid out from the left, "right" is where Arabic lines begin.
  expect(looks(screen.getByText('4401 7782 1903'))).toMatchObject({ direction: 'ltr', textAlign: 'right' })
  expect(looks(screen.getByText('GB29 0001'))).toMatchObject({ direction: 'ltr', textAlign: 'left' })
  expect(looks(screen.getByLabelText('Account'))).toMatchObject({ direction: 'ltr', textAlign: 'right' })
  expect(looks(screen.getByLabelText('Code'))).toMatchObject({ direction: 'ltr', textAlign: 'center' })
  expect(looks(screen.getByLabelText('Price'))).toMatchObject({ direction: 'ltr', textAlign: 'right' })
  // A field is laid out from the left, so its placeholder needs marks for its own direction.
  expect(screen.getByLabelText('Address')).toHaveProp('placeholder', '\u200F\u20670xabc123… או base58\u2069')
})

test('a code typed on an Arabic keyboard is read as the exchange writes it', async () => {
  const read = jest.fn()
  await render(<CodeField label="Code" value="" onCode={read} />)
  await fireEvent.changeText(screen.getByLabelText('Code'), '٤٨٢ ٩١٣')
  expect(read).toHaveBeenCalledWith('482913')
})

test.each([
  ['BTC', '/USDT', '[BTC[/USDT]]'],
  // The mark of a menu stays behind the pair, where reading ends.
  ['BTC/USDT ', '▾', '[BTC/USDT] ▾'],
  ['المبلغ', ' 5', 'المبلغ [5]'],
])('"%s" and "%s" in another colour are read in that order', async (first, second, order) => {
  await render(
    <Text role="heading">
      {first}
      <Span>{second}</Span>
    </Text>,
  )
  const visible = order.replaceAll('[', '\u2066').replaceAll(']', '\u2069')
  expect(screen.getByRole('heading')).toHaveTextContent(visible)
})
