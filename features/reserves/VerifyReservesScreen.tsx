/*
 * Lets a signed-in user check that their balances are part of the published reserves.
 * `Verification` first asks whether the feature is on, and only then runs `leafCheckQuery`, which
 * fetches the leaf and does the hashing. `Result` shows what came out: the verdict, the two steps
 * behind it, the balances, and the hashes that were compared. The views compute no hash
 * themselves.
 */
import { useQuery } from '@tanstack/react-query'
import { ScrollView, StyleSheet } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Body, Label, Num, Title } from '#/core/ui/text'
import { HashLine } from './HashLine'
import { leafCheckQuery, reservesEnabledQuery } from './reserveQueries'
import type { LeafCheck } from './reserveRules'

/**
 * The queries live in `Verification`, below the gate. Hooks placed in this component would run
 * even while the gate shows something else.
 */
export function VerifyReservesScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate headerTitle={t('por.verifyTitle')} title={t('por.signInVerify')}>
      <Screen edges={['bottom']}>
        <ScrollView contentContainerStyle={styles.content}>
          <Body style={styles.text}>{t('por.verifyIntro')}</Body>
          <Verification />
        </ScrollView>
      </Screen>
    </SignedOutGate>
  )
}

/**
 * The outer view answers for the switch and the inner one for the check. Their order matters: a
 * check that hasn't been enabled has no result, and without the outer view it would look as if it
 * were still loading.
 */
function Verification() {
  const { t } = useTranslation()
  const enabled = useQuery(reservesEnabledQuery)
  // The comparison with true keeps the check idle both while the switch is loading, when it is
  // undefined, and when it is off.
  const check = useQuery({ ...leafCheckQuery, enabled: enabled.data === true })
  // A false answer is data like any other, so `isEmpty` has to say that it means "nothing to
  // show". In the inner view null means that no account id was found, which gets its own notice
  // and isn't shown as a failed check.
  return (
    <QueryView query={enabled} isEmpty={(isOn) => !isOn} empty={<Notice text={t('por.unavailable')} />}>
      {() => (
        <QueryView
          query={check}
          failedText={t('por.verifyFailed')}
          empty={<Notice text={t('por.noAccountId')} />}
        >
          {(result) => result && <Result check={result} />}
        </QueryView>
      )}
    </QueryView>
  )
}

const Notice = ({ text }: { text: string }) => (
  <Card>
    <Body style={styles.text}>{text}</Body>
  </Card>
)

/**
 * The balances come from the keys of an object, so each coin occurs once and can serve as the key
 * of its row.
 */
function Result({ check }: { check: LeafCheck }) {
  const { t } = useTranslation()
  const { balances, leafOk, rootOk } = check
  // Both steps are needed. The leaf shows that these balances give the hash the server holds, and
  // the root shows that this hash belongs to the published tree. If just one holds, the card is
  // red.
  const isVerified = leafOk && rootOk
  const color = isVerified ? colors.green : colors.red
  return (
    <>
      <Card style={[styles.card, { borderWidth: 1, borderColor: color }]}>
        <Title style={{ color }}>{t(isVerified ? 'por.verified' : 'por.notVerified')}</Title>
        <Body style={styles.text}>{t(isVerified ? 'por.verifiedDesc' : 'por.notVerifiedDesc')}</Body>
      </Card>
      <Card style={styles.card}>
        <StepRow ok={leafOk} label={t('por.stepLeaf')} />
        <StepRow ok={rootOk} label={t('por.stepRoot')} />
      </Card>
      <Card style={styles.card}>
        <Label>{t('por.balancesIn')}</Label>
        {balances.length === 0 && <Body style={styles.text}>{t('por.noBalances')}</Body>}
        {balances.map(([coin, amount]) => (
          <Row key={coin} between>
            <Body>{coin}</Body>
            <Num>{amount}</Num>
          </Row>
        ))}
      </Card>
      <Card style={styles.card}>
        <Label>{t('por.cryptoDetails')}</Label>
        <HashLine label={t('por.leafRecomputed')} hash={check.recomputedLeaf} />
        <HashLine label={t('por.leafServer')} hash={check.serverLeaf} />
        <HashLine label={t('por.rootComputed')} hash={check.computedRoot} />
        <HashLine label={t('por.rootPublished')} hash={check.publishedRoot} />
      </Card>
    </>
  )
}

/**
 * The sign changes along with the colour, so the outcome can be read without telling green from
 * red.
 */
function StepRow({ ok, label }: { ok: boolean; label: string }) {
  return (
    <Row style={styles.step}>
      <Body style={[styles.sign, { color: ok ? colors.green : colors.red }]}>{ok ? '✓' : '✗'}</Body>
      <Body style={styles.label}>{label}</Body>
    </Row>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.lg },
  text: { color: colors.textSecondary, lineHeight: 21 },
  card: { gap: spacing.md },
  step: { gap: spacing.md },
  sign: { fontFamily: type.sansBold, fontSize: 16 },
  label: { flex: 1 },
})
