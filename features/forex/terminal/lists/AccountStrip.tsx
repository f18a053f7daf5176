/*
 * Shows six account figures, one per line, from the account query and the positions query. Each
 * figure can be known, unknown or, for a guest, simply that of an empty account, and the code
 * keeps these cases apart up to the drawing. The floating profit is summed from the positions, so
 * it can be missing while the balance is there, and the other way round.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { useSignedIn } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { radius, spacing } from '#/core/theme/theme'
import { accountQuery, positionsQuery } from '#/features/forex/forexQueries'
import { normalizeAccount } from '#/features/forex/forexRecords'
import { fmtProfit } from '#/features/forex/forexRules'
import { ink } from '#/features/forex/terminal/ink'
import { Words } from '#/features/forex/terminal/InkParts'
import { dollars, floatingProfit, marginTone } from '#/features/forex/terminal/terminalRules'
import { profitColor } from './CardParts'

/**
 * Built once from an empty answer, so guests get the same object at each render.
 */
const guestAccount = normalizeAccount({})
/** A guest has nothing; what could not be read is unknown. */
export function useAccountFigures() {
  const signedIn = useSignedIn()
  const { data } = useAccountQuery(accountQuery)
  // While signed in, undefined means not read yet or failed. Callers must not turn it into zeros.
  return signedIn ? data : guestAccount
}

export function AccountStrip() {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const account = useAccountFigures()
  const positions = useAccountQuery(positionsQuery).data
  // A guest has 0, and unread positions stay undefined. An empty list is truthy in JavaScript, so
  // it still goes through the sum.
  const floating = signedIn ? positions && floatingProfit(positions) : 0
  const tone = account && marginTone(account)
  // An undefined used margin is unknown, not zero, so it does not count as free.
  const isFree = account?.usedMargin !== undefined && account.usedMargin <= 0
  // The margin level has three readings: a percentage when there is a tone for it, "—" when no
  // margin is in use and the level has no meaning, and "--" when it is unknown. A tone exists only
  // if the account does, which is why `account.marginLevel` needs no further check.
  const lines = [
    { name: t('common.balance'), value: dollars(account?.balance) },
    { name: t('markets.forex.equity'), value: dollars(account?.equity), bold: true },
    { name: t('markets.forexAccount.freeMargin'), value: dollars(account?.freeMargin) },
    {
      name: t('markets.forexAccount.usedMarginShort'),
      value: dollars(account?.usedMargin),
      color: ink.textSecondary,
    },
    {
      name: t('markets.forex.marginLevel'),
      value: tone ? `${fmtAmount(account.marginLevel, 0)}%` : isFree ? '—' : '--',
      color: tone ? ink[tone] : ink.textSecondary,
    },
    {
      name: t('markets.forex.floating'),
      value: fmtProfit(floating).text,
      color: profitColor(floating),
    },
  ]
  // Whatever a line holds beyond its name and value is passed on as the look of the value, so a
  // new style needs only an entry above.
  return (
    <View style={styles.strip}>
      {lines.map(({ name, value, ...look }) => (
        <View key={name} style={styles.line}>
          <Words color={ink.textSecondary}>{name}</Words>
          <Words {...look}>{value}</Words>
        </View>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  strip: { gap: 8, padding: spacing.md, borderRadius: radius.md, backgroundColor: ink.panel },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing.md },
})
