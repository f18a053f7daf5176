import { render, screen } from '@testing-library/react-native'
import { PixelRatio, StyleSheet, type TextStyle } from 'react-native'
import { setLocale } from '#/core/texts/i18n'
import { Label, Num, Text } from './text'

const styleOf = (words: string): TextStyle => StyleSheet.flatten(screen.getByText(words).props.style)

test('a unit has the face and line of its figure, and lines grow no further than their letters', async () => {
  await setLocale('ja')
  jest.spyOn(PixelRatio, 'getFontScale').mockReturnValue(2)
  await render(
    <>
      <Num>
        5 <Label>USDT</Label>
      </Num>
      <Label style={{ lineHeight: 20 }}>Available</Label>
      <Label style={{ lineHeight: 37 }}>Welcome</Label>
    </>,
  )
  const unit = styleOf('USDT')
  expect([unit.fontFamily, unit.lineHeight]).toEqual([undefined, undefined])
  const { fontFamily, lineHeight } = styleOf('Available')
  // A text without a name is measured in another font than it is drawn in.
  expect(fontFamily).toBeTruthy()
  // React Native doubles it, while the letters grow by 30%.
  expect(lineHeight).toBe(13)
  // Since Android 14 large letters hardly grow, nor do their lines.
  expect(styleOf('Welcome').lineHeight).toBe(37)
})

test('capitals are those of the app, whatever the phone speaks', async () => {
  await setLocale('tr')
  await render(
    <Text fits style={{ textTransform: 'uppercase' }}>
      İşlem geçmişi
    </Text>,
  )
  expect(screen.getByText('İŞLEM GEÇMİŞİ')).toHaveProp('numberOfLines', 2)
})

test.each([
  ['Geschenkkarten', 1],
  ['Krypto kaufen', 2],
  ['Copy-Trading', 2],
  ['Telefon · Nicht eingerichtet', 3],
  ['コピートレード', 1],
  // Where such a line ends, no word breaks.
  ['暗号資産デリバティブ取引', undefined],
])('in a narrow place "%s" has at most %s lines', async (words, lines) => {
  await render(<Label fits>{words}</Label>)
  const { numberOfLines, adjustsFontSizeToFit } = screen.getByText(words).props
  expect([numberOfLines, adjustsFontSizeToFit]).toEqual([lines, true])
})
