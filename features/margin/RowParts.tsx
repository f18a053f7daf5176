import type { ReactNode } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Pill } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { changeMargin, useMargin } from './marginState'
import { modeText } from './marginWords'
import type { MarginRepayment } from './rules/records'
import { useOtherMode } from './selection'

/** One entry of a list. */
export const Entry = ({ children }: { children: ReactNode }) => <Card style={styles.entry}>{children}</Card>

/** On a narrow phone `start` wraps onto a second line. */
export function Line({ start, end }: { start: ReactNode; end: ReactNode }) {
  return (
    <Row between style={styles.line}>
      <Row style={styles.start}>{start}</Row>
      {end}
    </Row>
  )
}

export const Name = ({ children }: { children: ReactNode }) => <Body style={styles.name}>{children}</Body>

/** How much of a repayment went to the principal, and how much to interest. */
export function PaidParts({ principalPaid, interestPaid }: MarginRepayment) {
  const { t } = useTranslation()
  return (
    <Line
      start={
        <Label>
          {t('markets.margin.principal')}: {fmtAmount(principalPaid, 8)}
        </Label>
      }
      end={
        <Label>
          {t('earn.page.interest')}: {fmtAmount(interestPaid, 8)}
        </Label>
      }
    />
  )
}

/** An order's own mode, or that of the screen when it has none. */
export function ModePill({ walletType }: { walletType: string | undefined }) {
  const { t } = useTranslation()
  const current = useMargin((margin) => margin.walletType)
  return (walletType ?? current).toLowerCase() === 'isolated' ? (
    <Pill tone="gold" text={t('markets.futures.isolated')} />
  ) : (
    <Pill text={t('markets.futures.cross')} />
  )
}

/** Below a list: leads to the rows of the other mode, which would seem to be gone. */
export function OtherMode({ count }: { count: number }) {
  const { t } = useTranslation()
  const other = useOtherMode()
  if (count === 0) return null
  return (
    <TextLink
      size="md"
      role="button"
      title={`${modeText(other, t)} (${count}) →`}
      onPress={() => changeMargin({ walletType: other })}
      style={styles.other}
    />
  )
}

export const GroupPill = ({ id }: { id: string }) => (id === '' ? null : <Pill text={`OCO #${id}`} />)

/** The number of a loan. A tap opens its details. */
export function LoanPill({ id }: { id: number }) {
  const { t } = useTranslation()
  return (
    <Pressable
      role="button"
      aria-label={t('markets.margin.loanDetailTitle', { id })}
      hitSlop={12}
      onPress={() => changeMargin({ detailOf: id })}
      style={fades()}
    >
      <Pill tone="gold" text={`#${id}`} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  other: { alignItems: 'center' },
  entry: { gap: spacing.sm, padding: spacing.md },
  line: { gap: spacing.sm },
  start: { flex: 1, flexWrap: 'wrap', gap: 6 },
  name: { fontFamily: type.sansBold },
})
