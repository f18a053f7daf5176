import type { UseQueryResult } from '@tanstack/react-query'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { useCopied } from '#/core/actions/useCopied'
import { IconCopy } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Row } from '#/core/ui/layout'
import { QrCode } from '#/core/ui/QrCode'
import { Loading } from '#/core/ui/states'
import { Label, Pill, Title } from '#/core/ui/text'
import {
  confirmationsOf,
  minDeposit,
  tokenStandard,
  type AddressAnswer,
  type NetworkOption,
} from '#/features/wallet/networks'

interface DepositAddressCardProps {
  coin: string
  option: NetworkOption
  answer: UseQueryResult<AddressAnswer>
}

export function DepositAddressCard({ coin, option, answer }: DepositAddressCardProps) {
  const { t } = useTranslation()
  const standard = tokenStandard(option)
  return (
    <Card style={styles.card}>
      <Row between>
        <Title style={styles.title}>{t('wallet.deposit.depositAddress')}</Title>
        {standard !== undefined && <Pill tone="up" text={standard} />}
      </Row>
      <Answer coin={coin} option={option} answer={answer} />
    </Card>
  )
}

function Answer({ coin, option, answer }: DepositAddressCardProps) {
  const { t } = useTranslation()
  const address = answer.data
  if (address?.kind === 'refused') return <Text style={styles.refused}>{address.message}</Text>
  if (address?.kind === 'error')
    return (
      <Pressable role="button" onPress={() => void answer.refetch()} style={fades(styles.retry)}>
        <Text style={styles.failed}>{t('wallet.deposit.addressLoadFailed')}</Text>
      </Pressable>
    )
  if (address?.kind !== 'ok')
    return (
      <View style={styles.coming}>
        <Loading pad={24} />
        <Label style={styles.centred}>{t('wallet.deposit.generatingAddress')}</Label>
      </View>
    )
  const minimum = minDeposit(option)
  const count = confirmationsOf(option)
  return (
    <>
      <QrCode text={address.address} label={t('wallet.deposit.addressLabel', { coin })} />
      <Label>{t('wallet.deposit.addressLabel', { coin })}</Label>
      {/* Its "Copied" must never stand beside another network's address. */}
      <Copyable key={address.address} text={address.address} name={t('wallet.deposit.copyAddress')} />
      {address.memoSupported && address.memo !== '' && (
        <>
          <Label>
            {t('wallet.deposit.memoLabel')} <Text style={styles.failed}>{t('wallet.deposit.required')}</Text>
          </Label>
          <Copyable text={address.memo} name={t('wallet.deposit.copyMemo')} />
        </>
      )}
      <Row between>
        <Label>{minimum === undefined ? '' : t('wallet.deposit.min', { amount: minimum, coin })}</Label>
        <Label>{t('wallet.deposit.confirmations', { count })}</Label>
      </Row>
    </>
  )
}

function Copyable({ text, name }: { text: string; name: string }) {
  const { t } = useTranslation()
  const { copied, copy } = useCopied()
  const color = copied ? colors.green : colors.text
  return (
    <View style={styles.copyable}>
      <Text selectable style={styles.address}>
        {text}
      </Text>
      <Pressable
        onPress={() => copy(text)}
        hitSlop={8}
        role="button"
        aria-label={name}
        style={fades(styles.copy)}
      >
        <IconCopy size={16} color={color} />
        <Text aria-live="polite" style={[styles.copyLabel, { color: color }]}>
          {copied ? `${t('wallet.deposit.copied')} ✓` : t('wallet.deposit.copy')}
        </Text>
      </Pressable>
    </View>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  title: { fontSize: 15 },
  refused: { color: colors.gold, textAlign: 'center', lineHeight: 20, paddingVertical: spacing.lg },
  retry: { minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  failed: { color: colors.red },
  // About as high as an address with its code, so that what follows stays where it is.
  coming: { minHeight: 330, justifyContent: 'center' },
  centred: { textAlign: 'center', paddingBottom: spacing.lg },
  copyable: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  address: { flex: 1, minWidth: 0, color: colors.text, fontFamily: type.mono, fontSize: 14, lineHeight: 20 },
  copy: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 36 },
  copyLabel: { fontFamily: type.sansBold, fontSize: 13 },
})
