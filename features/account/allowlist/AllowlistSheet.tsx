/*
 * Draws the bottom sheet in which a user enters an address for the allowlist. It keeps no state of
 * its own: values come from `form.draft` and `form.factor`, and changes go back through the
 * callbacks of the same `form`, which the page creates and passes in. An empty network value is
 * offered first, as the choice for any network, ahead of those in `form.networks`. The email code
 * has its own send button, apart from the button that submits, and the authenticator field appears
 * only when `factor.asksAuthenticator` is set.
 */
import { Chips } from '#/core/inputs/Chips'
import { CodeField, TextField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { SentCodeField } from '#/core/inputs/SentCodeField'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { Labelled } from '#/core/ui/layout'
import { AddressCoins } from '#/features/account/AddressCoins'
import type { AllowlistForm } from './useAllowlistForm'

export function AllowlistSheet({ form }: { form: AllowlistForm }) {
  const { t } = useTranslation()
  // `seconds` drives the send button. At 42 its title is the duration text for 42 and it can't be
  // pressed; at 0 it offers to send a code, or says that one is being sent while `form.sending`
  // holds.
  const { draft, factor, seconds } = form
  return (
    <BottomSheet visible={form.open} onClose={form.close} title={t('account.allowlist.addNewAddress')}>
      <Form
        of={form}
        button={t(form.busy ? 'account.allowlist.saving' : 'account.allowlist.addAddressButton')}
        onSubmit={form.submit}
      >
        <Labelled label={t('account.allowlist.coin')}>
          <AddressCoins value={draft.coin} onChange={form.pickCoin} />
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
          value={draft.address}
          onChangeText={form.typeAddress}
        />
        <TextField
          label={t('account.allowlist.labelOptional')}
          placeholder={t('account.allowlist.labelPlaceholder')}
          value={draft.label}
          onChangeText={form.typeLabel}
        />
        <SentCodeField
          label={t('account.allowlist.emailCode')}
          code={factor.codes.email}
          onCode={factor.setCode('email')}
          field={{ placeholder: t('account.allowlist.emailCodePlaceholder') }}
          send={{
            title:
              seconds > 0
                ? t('common.duration.seconds', { seconds })
                : t(form.sending ? 'account.allowlist.sending' : 'account.allowlist.sendCode'),
            disabled: form.sending || seconds > 0,
            onPress: form.handleSendEmailCode,
          }}
        />
        {factor.asksAuthenticator && (
          <CodeField
            label={t('account.allowlist.twoFaCode')}
            placeholder={t('account.allowlist.twoFaPlaceholder')}
            value={factor.codes.authenticator}
            onCode={factor.setCode('authenticator')}
          />
        )}
      </Form>
    </BottomSheet>
  )
}
