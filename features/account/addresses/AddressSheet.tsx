/*
 * Shows the form for a new or saved address in a bottom sheet, with a QR scanner as another way to
 * fill in the address. Nothing typed or chosen is kept here: the fields read `form.draft` and hand
 * each change to a method of `form`, which also submits. The only state of its own is whether the
 * scanner is open.
 */
import { useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { IconScan } from '#/core/icons/icons'
import { Chips } from '#/core/inputs/Chips'
import { TextField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { QrScanner } from '#/core/scanner/QrScanner'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Labelled } from '#/core/ui/layout'
import { AddressCoins } from '#/features/account/AddressCoins'
import { ADDRESS_NETWORKS } from './addressRules'
import type { AddressForm } from './useAddressForm'

/**
 * The names are shown untranslated and are also what gets saved, as in "USDT(TRC20)", so rewording
 * one changes the saved coin.
 */
const networks = ADDRESS_NETWORKS.map((name) => ({ value: name, label: name }))

export function AddressSheet({ form }: { form: AddressForm }) {
  const { t } = useTranslation()
  const [scanning, setScanning] = useState(false)
  const { draft, busy } = form
  // An addition has no `entry`. This picks the title and the button's text, though while a save
  // runs the button says so in both cases.
  const isEdit = draft.entry !== undefined
  // The scanner stands beside the sheet, not inside it, and each has its own visibility. Opening
  // or closing the scanner therefore leaves the sheet and its draft as they were.
  return (
    <>
      <BottomSheet
        visible={form.open}
        onClose={form.close}
        title={t(isEdit ? 'account.addresses.editAddress' : 'account.addresses.addNewAddress')}
      >
        <Form
          of={form}
          button={t(
            busy
              ? 'account.addresses.saving'
              : isEdit
                ? 'account.addresses.update'
                : 'account.addresses.addAddressButton',
          )}
          onSubmit={form.submit}
        >
          <Labelled label={t('account.addresses.coin')}>
            <AddressCoins value={draft.coin} onChange={form.pickCoin} />
          </Labelled>
          <Labelled label={t('account.addresses.network')}>
            <Chips options={networks} value={draft.network} onChange={form.pickNetwork} />
          </Labelled>
          <TextField
            label={t('account.addresses.walletAddress')}
            placeholder={t('account.addresses.addressPlaceholder')}
            autoCorrect={false}
            value={draft.address}
            onChangeText={form.typeAddress}
            rightSlot={
              <Pressable
                role="button"
                aria-label={t('account.addresses.scan')}
                onPress={() => setScanning(true)}
                style={fades(styles.scan)}
              >
                <IconScan color={colors.green} />
              </Pressable>
            }
          />
          <TextField
            label={t('account.addresses.labelOptional')}
            placeholder={t('account.addresses.labelPlaceholder')}
            value={draft.notes}
            onChangeText={form.typeNotes}
          />
        </Form>
      </BottomSheet>
      <QrScanner
        visible={scanning}
        title={t('account.addresses.scanAddress')}
        hint={t('account.addresses.scanHint')}
        onClose={() => setScanning(false)}
        onScan={(text) => {
          // A scan goes through its own method and not `typeAddress`, so the form can treat it
          // differently from typed text. The first result also closes the scanner.
          form.scanned(text)
          setScanning(false)
        }}
      />
    </>
  )
}

/**
 * The icon is centred in a touch area of 44 by 44. The negative margin moves that area 12 towards
 * the end of the field, which is the left side in right-to-left layouts.
 */
const styles = StyleSheet.create({
  scan: { width: 44, height: 44, marginEnd: -12, alignItems: 'center', justifyContent: 'center' },
})
