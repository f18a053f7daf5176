/*
 * Shows an option coin with its live price and its change, and the chips for choosing another
 * coin. Both take their figures from the spot prices of the coin's USDT pair, each through a small
 * component that subscribes for one pair.
 */
import { StyleSheet } from 'react-native'
import { fmtKnownPrice, fmtPct, pnlTone } from '#/core/format/numbers'
import { Chips } from '#/core/inputs/Chips'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Num, Pill, Span, Title } from '#/core/ui/text'
import { usePair } from '#/market-data/spotPrices'
import { OPTION_COINS } from './optionCoins'

export function CoinHeader({ coin }: { coin: string }) {
  const { t } = useTranslation()
  return (
    <Row between style={styles.header}>
      <Row style={styles.name}>
        <Title>{`${coin}/USDT`}</Title>
        <Pill tone="gold" text={t('options.binary')} style={styles.pill} />
      </Row>
      <Price pair={`${coin}/USDT`} />
    </Row>
  )
}

function Price({ pair }: { pair: string }) {
  const price = usePair(pair, ({ close }) => fmtKnownPrice(close)) ?? '--'
  // The change comes as a fraction: 0.025 is formatted as 2.5 percent. Dashes stand in until there
  // is a value.
  const change = usePair(pair, ({ chg }) => fmtPct(chg * 100)) ?? '--'
  const tone = usePair(pair, ({ chg }) => pnlTone(chg)) ?? 'plain'
  return (
    <Row style={styles.name}>
      <Num size={16} tone={tone}>
        {price}
      </Num>
      <Pill tone={tone} text={change} style={styles.pill} />
    </Row>
  )
}

interface CoinChoiceProps {
  coin: string
  onChange: (coin: string) => void
}

export const CoinChoice = ({ coin, onChange }: CoinChoiceProps) => (
  <Chips
    look="gold"
    options={OPTION_COINS.map((value) => ({
      value,
      label: value,
      note: <Change pair={`${value}/USDT`} plain={value === coin} />,
    }))}
    value={coin}
    onChange={onChange}
  />
)

function Change({ pair, plain }: { pair: string; plain: boolean }) {
  // A change that isn't a finite number gives undefined, so the chip shows no note instead of a
  // broken figure.
  const change = usePair(pair, ({ chg }) => (Number.isFinite(chg) ? fmtPct(chg * 100) : undefined))
  // The sign is read from the formatted text. Undefined falls to the rising style too, which
  // doesn't show, as there is no text to colour. The chosen chip gets neither colour.
  const look = change?.startsWith('-') ? styles.falling : styles.rising
  return <Span style={!plain && look}>{change}</Span>
}

const styles = StyleSheet.create({
  header: { flexWrap: 'wrap', columnGap: spacing.md, rowGap: 4 },
  name: { gap: spacing.sm },
  pill: { alignSelf: 'center' },
  rising: { color: colors.green },
  falling: { color: colors.red },
})
