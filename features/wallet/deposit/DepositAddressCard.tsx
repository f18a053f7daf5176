import type { UseQueryResult } from '@tanstack/react-query'
import { Pressable, StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { CopyLine } from '#/core/ui/CopyLine'
import { fades } from '#/core/ui/fades'
import { Card, Row } from '#/core/ui/layout'
import { QrCode } from '#/core/ui/QrCode'
import { Loading } from '#/core/ui/states'
import { Label, Pill, Span, Text, Title } from '#/core/ui/text'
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
  if (address?.kind === 'error' || (!address && answer.isError))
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
      {/* The memo comes first: nobody copies the address without having seen it. */}
      {address.memoSupported && address.memo !== '' && (
        <>
          <Label>
            {t('wallet.deposit.memoLabel')} <Span style={styles.failed}>{t('wallet.deposit.required')}</Span>
          </Label>
          <CopyLine text={address.memo} name={t('wallet.deposit.copyMemo')} />
        </>
      )}
      <QrCode text={address.address} label={t('wallet.deposit.addressLabel', { coin })} />
      <Label>{t('wallet.deposit.addressLabel', { coin })}</Label>
      {/* `key`: the last "Copied" must not stand beside another network's address. */}
      <CopyLine key={address.address} text={address.address} name={t('wallet.deposit.copyAddress')} />
      <Row between>
        <Label>{minimum === undefined ? '' : t('wallet.deposit.min', { amount: minimum, coin })}</Label>
        <Label>{t('wallet.deposit.confirmations', { count })}</Label>
      </Row>
    </>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  title: { fontSize: 15 },
  refused: { color: colors.gold, textAlign: 'center', lineHeight: 20, paddingVertical: spacing.lg },
  retry: { minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  failed: { color: colors.red },
  // About as high as an address with its QR code, so that what follows stays where it is.
  coming: { minHeight: 330, justifyContent: 'center' },
  centred: { textAlign: 'center', paddingBottom: spacing.lg },
})
