/*
 * Lets the user pick a network from a sheet. The parent owns the selection and supplies two
 * functions, one that tells whether an option is switched off and one that words its details, so
 * the same list can serve different forms. A tap passes on the id of the network and then closes
 * the sheet.
 */
import { FlatList, StyleSheet, View } from 'react-native'
import { Choice, ListSheet } from '#/core/overlays/ListSheet'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Body, Label, Pill } from '#/core/ui/text'
import { isTestNetwork, networkLabel, type NetworkOption } from './networks'

interface NetworkPickerProps {
  visible: boolean
  title: string
  networks: NetworkOption[]
  selected: number | undefined
  /**
   * An option that is off stays in the list, but disabled, struck through and marked with a pill.
   */
  isOff: (option: NetworkOption) => boolean
  /** Minimum, fee or confirmations, in one line; "" for none. */
  detailsOf: (option: NetworkOption) => string
  onClose: () => void
  onSelect: (id: number) => void
}

export function NetworkPicker(props: NetworkPickerProps) {
  const { visible, title, networks, selected, isOff, detailsOf, onClose, onSelect } = props
  const { t } = useTranslation()
  return (
    <ListSheet visible={visible} onClose={onClose} title={title}>
      <FlatList
        data={networks}
        keyExtractor={({ network }, index) => `${network?.id ?? index}`}
        windowSize={5}
        renderItem={({ item: option }) => {
          // An option may come without a network and then has no id; its key falls back to the
          // position in the list.
          const id = option.network?.id
          // The test for undefined matters while nothing is selected: an option without an id
          // would otherwise equal the undefined selection and show as chosen.
          const chosen = id !== undefined && id === selected
          const off = isOff(option)
          const details = detailsOf(option)
          return (
            <Choice
              selected={chosen}
              disabled={off}
              onPress={() => {
                // Without an id there is nothing to report, so the tap does nothing and the sheet
                // stays open.
                if (id === undefined) return
                onSelect(id)
                onClose()
              }}
            >
              <View style={styles.words}>
                <Row style={styles.names}>
                  <Body style={[styles.name, chosen && styles.chosen, off && styles.off]}>
                    {networkLabel(option)}
                  </Body>
                  {isTestNetwork(option) && <Pill tone="gold" text={t('wallet.deposit.test')} />}
                  {off && <Pill text={t('wallet.deposit.off')} />}
                </Row>
                {details !== '' && <Label>{details}</Label>}
              </View>
            </Choice>
          )
        }}
      />
    </ListSheet>
  )
}

const styles = StyleSheet.create({
  words: { flex: 1, gap: 2 },
  names: { gap: spacing.sm },
  name: { flexShrink: 1, fontFamily: type.sansBold, fontSize: 15 },
  chosen: { color: colors.green },
  off: { textDecorationLine: 'line-through' },
})
