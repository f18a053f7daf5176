/*
 * Shows the side and the state of a copied order as small coloured pills, translated into the
 * user's language.
 */
import { StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { Pill } from '#/core/ui/text'
import { orderState } from './copyFigures'
import type { CopyOrder } from './copyRows'

export function SideTag({ long }: { long: boolean }) {
  const { t } = useTranslation()
  return long ? (
    <Pill tone="up" text={t('markets.margin.long')} />
  ) : (
    <Pill tone="down" text={t('markets.stocks.short')} />
  )
}

/**
 * `orderState` picks the text key and the tone together, so the wording and the colour of a state
 * can't drift apart here.
 */
export function OrderStatePill({ order }: { order: CopyOrder }) {
  const { t } = useTranslation()
  const { key, tone } = orderState(order)
  return <Pill tone={tone} text={t(key)} style={styles.atEnd} />
}

const styles = StyleSheet.create({ atEnd: { alignSelf: 'flex-end' } })
