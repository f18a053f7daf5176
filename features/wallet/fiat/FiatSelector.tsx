/*
 * Lets the user pick a currency from a list that opens over the screen. Only the open state is
 * kept here; the currencies, the chosen code and its setter belong to the gateway object, so
 * whatever else is given that object works with the same choice.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Selector } from '#/core/inputs/Selector'
import { ListPickerModal } from '#/core/overlays/ListPickerModal'
import { useTranslation } from '#/core/texts/i18n'
import { type } from '#/core/theme/theme'
import { Body, Label } from '#/core/ui/text'
import type { Gateway } from './useGateway'

/** Shows the chosen currency, and opens the list of all. */
export function FiatSelector({ gateway, named = false }: { gateway: Gateway; named?: boolean }) {
  const { t } = useTranslation()
  const [open, setOpen] = useState(false)
  // The choice is a code, and its name is looked up in the list; a code that is not there leaves
  // the name blank. In the picker, empty parts are dropped before joining, so a currency without a
  // symbol shows no stray dot.
  const { fiats, fiat, setFiat } = gateway
  return (
    <>
      <Selector
        framed
        name={`${t('wallet.fiatDeposit.selectCurrency')}: ${fiat}`}
        onPress={() => setOpen(true)}
      >
        <Body style={styles.code}>{fiat}</Body>
        {named && (
          <View style={styles.grows}>
            <Label numberOfLines={1}>{fiats.find(({ code }) => code === fiat)?.name}</Label>
          </View>
        )}
      </Selector>
      <ListPickerModal
        visible={open}
        title={t('wallet.fiatDeposit.selectCurrency')}
        options={fiats.map(({ code, name, symbol }) => ({
          value: code,
          label: code,
          sub: [name, symbol].filter(Boolean).join(' · '),
        }))}
        selected={fiat}
        onClose={() => setOpen(false)}
        onSelect={setFiat}
      />
    </>
  )
}

const styles = StyleSheet.create({
  code: { fontFamily: type.sansBold, fontSize: 15 },
  grows: { flex: 1, minWidth: 0 },
})
