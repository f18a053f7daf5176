import { StyleSheet, View } from 'react-native'
import { Chips } from '#/core/inputs/Chips'
import { CodeField, TextField } from '#/core/inputs/fields'
import { SentCodeField } from '#/core/inputs/SentCodeField'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Labelled } from '#/core/ui/layout'
import { ErrorBox } from '#/core/ui/states'
import { ADDRESS_COINS } from '#/features/account/addressEntry'
import type { AllowlistForm } from './useAllowlistForm'

export function AllowlistSheet({ form }: { form: AllowlistForm }) {
  const { t } = useTranslation()
  const { draft, factor, busy, seconds } = form
  return (
    <BottomSheet visible={form.open} onClose={form.close} title={t('account.allowlist.addNewAddress')}>
      <View style={styles.fields}>
        <Labelled label={t('account.allowlist.coin')}>
          <Chips
            options={ADDRESS_COINS.map((coin) => ({ value: coin, label: coin }))}
            value={draft.coin}
            onChange={form.pickCoin}
          />
        </Labelled>
        <Labelled label={t('account.allowlist.network')}>
          <Chips
            options={[{ value: '', label: t('account.allowlist.anyNetwork') }, ...form.networks]}
            value={draft.networkId}
            onChange={form.pickNetwork}
          />
        </Labelled>
        <TextField
          label={t('account.allowlist.walletAddress')}
          placeholder={t('account.allowlist.addressPlaceholder')}
          autoCorrect={false}
          editable={!busy}
          value={draft.address}
          onChangeText={form.typeAddress}
        />
        <TextField
          label={t('account.allowlist.labelOptional')}
          placeholder={t('account.allowlist.labelPlaceholder')}
          editable={!busy}
          value={draft.label}
          onChangeText={form.typeLabel}
        />
        <SentCodeField
          label={t('account.allowlist.emailCode')}
          code={factor.codes.email}
          onCode={factor.setCode('email')}
          field={{ placeholder: t('account.allowlist.emailCodePlaceholder'), editable: !busy }}
          send={{
            title:
              seconds > 0
                ? t('common.duration.seconds', { seconds })
                : t(form.sending ? 'account.allowlist.sending' : 'account.allowlist.sendCode'),
            disabled: form.sending || seconds > 0,
            onPress: form.sendCode,
          }}
        />
        {factor.asksAuthenticator && (
          <Labelled label={t('account.allowlist.twoFaCode')}>
            <CodeField
              label={t('account.allowlist.twoFaCode')}
              placeholder={t('account.allowlist.twoFaPlaceholder')}
              editable={!busy}
              value={factor.codes.authenticator}
              onCode={factor.setCode('authenticator')}
            />
          </Labelled>
        )}
        <ErrorBox text={form.problem} />
        <Button
          title={t(busy ? 'account.allowlist.saving' : 'account.allowlist.addAddressButton')}
          loading={busy}
          onPress={form.submit}
        />
      </View>
    </BottomSheet>
  )
}

const styles = StyleSheet.create({ fields: { gap: spacing.lg, paddingTop: spacing.sm } })
