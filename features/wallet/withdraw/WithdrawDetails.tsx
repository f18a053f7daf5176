/*
 * Draws the form in which the address, the amount and the codes of a withdrawal are entered, along
 * with its hints, limits and fees. Values and setters come from the one `WithdrawForm` that
 * useWithdraw returns, so these components keep no state of their own. Submitting runs
 * `form.review`, which asks the user to confirm before anything is sent. The address book and the
 * scanner belong to the screen: they are opened through callbacks, and their result comes back
 * through the form.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { plain } from '#/core/format/amount'
import { IconScan, IconSearch } from '#/core/icons/icons'
import { AmountField } from '#/core/inputs/AmountField'
import { Form } from '#/core/inputs/Form'
import { Input } from '#/core/inputs/Input'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Divider, Labelled, Row } from '#/core/ui/layout'
import { RetryUnread } from '#/core/ui/QueryView'
import { ErrorBox } from '#/core/ui/states'
import { Label, Num, Text, Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { goesBy } from '#/features/wallet/networks'
import type { WithdrawForm } from './useWithdraw'
import { WithdrawCodes } from './WithdrawCodes'

interface WithdrawDetailsProps {
  form: WithdrawForm
  onAddressBook: () => void
  onScan: () => void
}

/**
 * The codes sit in the same Form because the first submit may be answered with a demand for a
 * code; the user then types it and submits again with the same button. `form.review` checks
 * readiness once more by itself, so a submit that gets past the disabled button does nothing.
 */
export function WithdrawDetails({ form, onAddressBook, onScan }: WithdrawDetailsProps) {
  const { t } = useTranslation()
  const { coin } = form
  return (
    <Card style={styles.card}>
      <Title style={styles.title}>{t('wallet.withdraw.withdrawalDetails')}</Title>
      <Form
        of={form}
        button={form.busy ? t('wallet.withdraw.processing') : t('wallet.withdraw.withdrawCoin', { coin })}
        disabled={!form.ready}
        onSubmit={form.review}
      >
        <AddressField form={form} onAddressBook={onAddressBook} onScan={onScan} />
        <AmountPart form={form} />
        <WithdrawCodes form={form} />
      </Form>
    </Card>
  )
}

/**
 * The remark about a memo is more than a hint: `limits.needsMemo` also keeps `ready` false in
 * useWithdraw, so no withdrawal can be submitted on such a network.
 */
function AddressField({ form, onAddressBook, onScan }: WithdrawDetailsProps) {
  const { t } = useTranslation()
  // `address` is the text as typed, while `addressFits` was worked out on the reduced form that
  // would be sent. Text with extra parts around the address can therefore stand in the field
  // without an error.
  const { address, addressFits, limits, savedFor } = form
  // Three cases: undefined means that the address isn't saved, and gives gold. An empty list names
  // no network that could conflict, and gives green. A list such as ['ERC20'] is green only if one
  // of its names fits the chosen network; with BNB chosen it turns gold, though the address is
  // still marked as saved.
  const isSavedHere = savedFor?.length === 0 || savedFor?.some((name) => goesBy(form.network, name))
  // Blank input is ruled out, or an untouched field could be labelled as a new address. Text that
  // doesn't fit shows its format error and no mark.
  const given = address.trim() !== '' && addressFits
  return (
    <Labelled
      label={t('wallet.withdraw.address')}
      note={
        <Pressable role="button" hitSlop={14} onPress={onAddressBook} style={fades(styles.bookLink)}>
          <IconSearch size={14} color={colors.green} />
          <Text style={styles.bookText}>{t('wallet.withdraw.addressBook')}</Text>
        </Pressable>
      }
      style={styles.field}
    >
      <Input
        value={address}
        onChangeText={form.setAddress}
        placeholder={t('wallet.withdraw.enterAddress', { coin: form.coin })}
        aria-label={t('wallet.withdraw.address')}
        autoCorrect={false}
        autoComplete="off"
        spellCheck={false}
        error={addressFits ? null : t('wallet.withdraw.invalidAddressFormat')}
        rightSlot={
          <>
            <Pressable
              role="button"
              aria-label={t('wallet.withdraw.scan')}
              hitSlop={{ top: 12, bottom: 12, left: 8, right: 8 }}
              onPress={onScan}
              style={fades()}
            >
              <IconScan size={20} color={colors.green} />
            </Pressable>
            <TextLink role="button" title={t('wallet.withdraw.paste')} onPress={form.pasteAddress} />
          </>
        }
      />
      {given && (
        <Label style={{ color: isSavedHere ? colors.green : colors.gold }}>
          {savedFor
            ? [t('wallet.withdraw.savedIndicator'), ...savedFor].join(' ')
            : t('wallet.withdraw.newAddressIndicator')}
        </Label>
      )}
      {address !== '' && addressFits && limits.name !== '' && (
        <Label>{t('wallet.withdraw.ensureMatchesNetwork', { network: limits.name })}</Label>
      )}
      {limits.needsMemo && <ErrorBox text={t('wallet.withdraw.memoNetworkUnavailable')} />}
    </Labelled>
  )
}

/**
 * The note cuts the balance off after six places instead of rounding it (mode 0 of `toFixed`):
 * 0.1234567 reads 0.123456, so it doesn't promise more than there is. `max` gets the exact value.
 */
function AmountPart({ form }: { form: WithdrawForm }) {
  const { t } = useTranslation()
  // `available` is undefined until the balances are read and then shows as `--`, which must not be
  // mistaken for zero. A minimum of 0 hides the whole line of limits, even where there is a
  // maximum.
  const { coin, available, frozen, limits, balances, check } = form
  // `problem` is the last part of a text key, so each value that checkWithdrawAmount can return
  // needs a text under `wallet.withdraw.`; `limit` is the amount named in that text.
  const { problem, limit } = check
  return (
    <View style={styles.field}>
      <AmountField
        label={t('wallet.withdraw.amount')}
        value={form.typed}
        onChangeText={form.setTyped}
        max={available}
        note={
          <Label style={styles.balance}>
            {t('wallet.withdraw.spotBalance')} {available?.toFixed(6, 0) ?? '--'} {coin}
          </Label>
        }
        remark={
          frozen?.gt(0) === true && (
            <Label style={styles.frozen}>
              {t('wallet.withdraw.frozenUnderReview', { amount: plain(frozen.round(6)), coin })}
            </Label>
          )
        }
        error={problem ? t(`wallet.withdraw.${problem}`, { amount: limit, coin }) : null}
      />
      <RetryUnread queries={[balances]} />
      {limits.minimum.gt(0) && (
        <Label>
          {t('wallet.withdraw.minMax', {
            min: plain(limits.minimum),
            max: limits.maximum ?? t('wallet.withdraw.detailUnlimited'),
            coin,
          })}
        </Label>
      )}
      {form.network && form.hasAmount && (
        <View style={styles.fees}>
          <Row between>
            <Label>{t('wallet.withdraw.networkFee')}</Label>
            <Num size={13}>
              {plain(limits.fee)} {coin}
            </Num>
          </Row>
          <Divider />
          <Row between>
            <Label>{t('wallet.withdraw.youReceive')}</Label>
            <Num tone="up">
              {form.received} {coin}
            </Num>
          </Row>
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  title: { fontSize: 15 },
  field: { gap: spacing.sm },
  bookLink: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  bookText: { color: colors.green, fontFamily: type.sansBold, fontSize: 13 },
  balance: { flexShrink: 1, textAlign: 'right' },
  frozen: { color: colors.gold },
  fees: {
    gap: spacing.sm,
    marginTop: spacing.xs,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
})
