/*
 * Draws one card for each group of active loans, with the summed principal and interest and an
 * hourly rate. A card for several loans can unfold into its members, and which groups are open is
 * kept in the margin state by group key. The two ways to repay differ: the link on the card goes
 * through `useRepayAll`, which asks first, while the link on a member only puts that loan into
 * `repaying`, which opens the repay sheet.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { writeDay } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Cell, Cells } from '#/core/ui/Cells'
import { fades } from '#/core/ui/fades'
import { Label, Num, Pill } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { changeMargin, toggleGroup, useMargin } from '#/features/margin/marginState'
import { Entry, Line, LoanPill, Name } from '#/features/margin/RowParts'
import { rateDigits, type MarginLoanGroup } from '#/features/margin/rules/loans'
import type { MarginLoan } from '#/features/margin/rules/records'
import { useRepayAll } from './loanActions'

/**
 * Sets the key itself, because the list that takes this function as its child calls it once per
 * group and adds no key there.
 */
export const renderLoanGroupCard = (group: MarginLoanGroup) => <LoanGroupCard key={group.key} group={group} />

/**
 * Rates are fractions: 0.0001 becomes 0.01 and is written with the percent sign behind it.
 */
const perCent = (rate: number) => `${rateDigits(rate * 100)}%`

/** A group of loans in one coin, as one sum. Where there are several, a tap lists them. */
function LoanGroupCard({ group }: { group: MarginLoanGroup }) {
  const { t } = useTranslation()
  const { key, coin, pairSymbol, count, rep, members } = group
  // `openGroups` is a list, so several cards can be open at once, and a card is still open after
  // it was unmounted and drawn again.
  const open = useMargin((margin) => margin.openGroups.includes(key))
  // The action's name holds the group's key, so `busy` disables the link of this card and not
  // those of the others.
  const { busy, confirmRepayAll } = useRepayAll(group)
  // A single loan has nothing to unfold, so the card shows the number of `rep` in place of the
  // toggle. With several, the labels also change, to a total and to the highest rate.
  const several = count > 1
  return (
    <Entry>
      <Line
        start={
          <>
            <Name>{coin}</Name>
            {!several && <LoanPill id={rep.id} />}
            {pairSymbol !== '' && <Pill text={pairSymbol} />}
            {several && (
              <Pressable
                role="button"
                aria-label={`${t('nav.dashboard.items.loans')} ${coin} ${pairSymbol}`}
                aria-expanded={open}
                hitSlop={12}
                onPress={() => toggleGroup(key)}
                style={fades()}
              >
                <Pill text={`${t('margin.loanCount', { n: count })}  ${open ? '▲' : '▼'}`} />
              </Pressable>
            )}
          </>
        }
        end={
          <TextLink
            role="button"
            title={t('markets.margin.repayAll')}
            disabled={busy}
            onPress={confirmRepayAll}
          />
        }
      />
      <Cells>
        <Cell label={t(several ? 'margin.borrowedTotal' : 'markets.margin.borrowedAt')}>
          {fmtAmount(group.principal, 8)}
        </Cell>
        <Cell label={t('earn.page.interest')} color={colors.gold}>
          {fmtAmount(group.interestAccrued, 8)}
        </Cell>
        <Cell end tone="muted" label={t(several ? 'margin.ratePerHrMax' : 'margin.ratePerHr')}>
          {perCent(group.interestRateHourly)}
        </Cell>
      </Cells>
      {several && open && members.map((loan) => <Member key={loan.id} loan={loan} coin={coin} />)}
    </Entry>
  )
}

/**
 * One loan inside an open group. The coin comes from the group, whose members share it. The repay
 * link adds the loan's number to its spoken name, since a screen reader would otherwise read the
 * same word for each member.
 */
function Member({ loan, coin }: { loan: MarginLoan; coin: string }) {
  const { t } = useTranslation()
  return (
    <View style={styles.member}>
      <Line
        start={
          <>
            <LoanPill id={loan.id} />
            <Label>{writeDay(loan.borrowedAt)}</Label>
          </>
        }
        end={<Label>{perCent(loan.interestRateHourly)} /hr</Label>}
      />
      <Line
        start={
          <View style={styles.debt}>
            <Num size={13}>
              {fmtAmount(loan.principal, 8)} {coin}
            </Num>
            <Label>
              {t('earn.page.interest')} {fmtAmount(loan.interestAccrued, 8)}
            </Label>
          </View>
        }
        end={
          <TextLink
            role="button"
            title={t('earn.loans.repay')}
            aria-label={`${t('earn.loans.repay')} #${loan.id}`}
            onPress={() => changeMargin({ repaying: loan })}
          />
        }
      />
    </View>
  )
}

/**
 * React Native does not shrink a view by default. `flexShrink` lets a long debt wrap and keeps the
 * repay link on the screen.
 */
const styles = StyleSheet.create({
  debt: { flexShrink: 1 },
  member: {
    gap: 4,
    paddingTop: spacing.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
})
