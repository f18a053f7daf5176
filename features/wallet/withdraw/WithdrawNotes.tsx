/*
 * Draws what surrounds the withdrawal form: the fee and limits of the chosen network, a red block
 * of warnings, a list of security tips and a link to withdrawing to a bank. None of it changes the
 * form, and only NetworkDetails takes data, which the screen passes in. The warnings and tips are
 * arrays of text keys that are mapped to lines. Two links push other pages on top of this one.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { plain } from '#/core/format/amount'
import { IconChevronRight, IconShield } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card, Divider, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label, Text, Title } from '#/core/ui/text'
import type { WithdrawLimits } from './withdrawRules'

export function NetworkDetails({ coin, limits }: { coin: string; limits: WithdrawLimits }) {
  const { t } = useTranslation()
  // Only an undefined `maximum` counts as unlimited; a maximum of 0 would be shown as 0. `fee` and
  // `minimum` are always there and go through `plain`.
  const { name, fee, minimum, maximum } = limits
  return (
    <Card style={styles.card}>
      <Title style={styles.title}>{t('wallet.withdraw.networkDetails')}</Title>
      <LabelValueTable
        rows={[
          { label: t('wallet.withdraw.detailNetwork'), value: name },
          { label: t('wallet.withdraw.detailFee'), value: `${plain(fee)} ${coin}` },
          { label: t('wallet.withdraw.detailMinWithdraw'), value: `${plain(minimum)} ${coin}` },
          {
            label: t('wallet.withdraw.detailMaxWithdraw'),
            value: maximum === undefined ? t('wallet.withdraw.detailUnlimited') : `${maximum} ${coin}`,
          },
        ]}
      />
    </Card>
  )
}

/**
 * `as const` keeps the keys as literal types, where a plain array would widen them to `string`.
 * The lines appear in this order.
 */
const warnings = [
  'wallet.withdraw.warn1',
  'wallet.withdraw.warn2',
  'wallet.withdraw.warn3',
  'wallet.withdraw.warn4',
] as const

/**
 * Takes no props and is shown even while no network is chosen.
 */
export function WithdrawWarning() {
  const { t } = useTranslation()
  return (
    <View style={styles.warning}>
      <Text role="heading" style={styles.important}>
        ⚠ {t('wallet.withdraw.warning')}
      </Text>
      {warnings.map((key) => (
        <Text key={key} style={styles.warningLine}>
          • {t(key)}
        </Text>
      ))}
    </View>
  )
}

/**
 * Another tip needs an entry here and a text under the same key. Entries must differ, because they
 * also serve as React keys.
 */
const tips = [
  'wallet.withdraw.sec1',
  'wallet.withdraw.sec2',
  'wallet.withdraw.sec3',
  'wallet.withdraw.sec4',
] as const

/**
 * The allowlist page is pushed and doesn't replace this one, so going back leads to the withdrawal
 * again.
 */
export function WithdrawSecurity() {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <Row style={styles.titleRow}>
        <IconShield size={18} color={colors.green} />
        <Title style={styles.title}>{t('wallet.withdraw.security')}</Title>
      </Row>
      {tips.map((key) => (
        <Row key={key} style={styles.tip}>
          <View style={styles.dot} />
          <Label style={styles.tipText}>{t(key)}</Label>
        </Row>
      ))}
      <Divider style={styles.divider} />
      <PressableRow
        role="link"
        onPress={() => router.push('/profile/withdrawal-allowlist')}
        style={styles.allowlist}
      >
        <IconShield size={16} color={colors.green} />
        <Text style={styles.link}>{t('wallet.withdraw.manageAllowlist')}</Text>
      </PressableRow>
    </Card>
  )
}

/**
 * The whole card is the link; the chevron is only a sign and has no handler of its own.
 */
export function FiatLink() {
  const { t } = useTranslation()
  return (
    <PressableRow role="link" onPress={() => router.push('/wallet/fiat-withdraw')}>
      <Card>
        <Row between>
          <View style={styles.fiat}>
            <Body style={styles.fiatTitle}>{t('wallet.withdraw.fiatWithdrawal')}</Body>
            <Label>{t('wallet.withdraw.withdrawToBank')}</Label>
          </View>
          <IconChevronRight />
        </Row>
      </Card>
    </PressableRow>
  )
}

/**
 * `dot` is a circle because its radius of 3 is half its size of 6. With `marginTop` 6 its middle
 * lies at 6 + 3 = 9, close to the middle (8.5) of a tip's first line, which is 17 high;
 * `flex-start` keeps it there when the tip wraps.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  title: { fontSize: 15 },
  titleRow: { gap: spacing.sm },
  warning: { gap: 6, padding: spacing.lg, borderRadius: radius.lg, backgroundColor: colors.redMuted },
  important: { color: colors.red, fontFamily: type.sansBold, fontSize: 14 },
  warningLine: { color: colors.red, fontSize: 13, lineHeight: 18 },
  tip: { alignItems: 'flex-start', gap: spacing.sm },
  dot: { width: 6, height: 6, marginTop: 6, borderRadius: 3, backgroundColor: colors.green },
  tipText: { flex: 1, lineHeight: 17 },
  divider: { marginTop: spacing.xs },
  // High enough for a finger, without taking more room.
  allowlist: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    minHeight: 44,
    marginVertical: -spacing.sm,
  },
  link: { flexShrink: 1, color: colors.green, fontFamily: type.sansBold, fontSize: 13 },
  fiat: { flexShrink: 1, gap: 2 },
  fiatTitle: { fontFamily: type.sansBold, fontSize: 15 },
})
