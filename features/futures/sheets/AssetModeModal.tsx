/*
 * Offers the asset modes as radio rows and posts the chosen one to the server. The current mode
 * and the lists of available and coming modes are read from one query. A tap on another mode sends
 * it, and the refresh then invalidates that same query. The tick is therefore never set by hand
 * here: it moves when the query brings the new mode.
 */
import { StyleSheet } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { RadioGroup } from '#/core/inputs/RadioGroup'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label, Text } from '#/core/ui/text'
import { assetModeQuery, useAssetModes } from '#/features/futures/tabQueries'

/**
 * Rows appear in this order. `mode` is the value that is posted and compared with the server's
 * lists, so it must match them exactly; `key` is only for the text.
 */
const modes: { mode: string; key: TextKey }[] = [
  { mode: 'SINGLE_ASSET', key: 'markets.futures.sheets.singleAsset' },
  { mode: 'MULTI_ASSET', key: 'markets.futures.sheets.multiAsset' },
]

export function AssetModeModal({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation()
  const { mode: current, available, comingSoon } = useAssetModes()
  const selectAssetMode = useAction({
    name: 'futures-asset-mode',
    safeToRepeat: true,
    send: (mode: string) => apiPost('/tx/futures/asset-mode', { mode }),
    // Without this the sheet would go on ticking the old mode, as nothing here writes the new one
    // into the cache.
    refresh: (cache) => cache.invalidateQueries({ queryKey: assetModeQuery.queryKey }),
    busyUntilRefreshed: true,
    failureText: t('markets.futures.assetMode.saveFailed'),
    asToast: true,
    title: () => t('markets.futures.form.assetMode'),
    typed: [String(visible)],
    clearForm: onClose,
  })
  return (
    <BottomSheet visible={visible} onClose={onClose} title={t('markets.futures.form.assetMode')}>
      <Label style={styles.info}>{t('markets.futures.sheets.assetModeInfo')}</Label>
      <RadioGroup>
        {modes.map(({ mode, key }) => {
          // If the current mode is neither of the two, no row is ticked.
          const selected = mode === current
          // A mode missing from `available` is dimmed and can't be pressed, whether or not it is
          // listed as coming soon.
          const isOpen = available.includes(mode)
          // A tap on the ticked row only closes the sheet and sends nothing. While a change is
          // busy both rows are disabled. The tick and the "coming soon" label share one place, and
          // the tick wins.
          return (
            <PressableRow
              key={mode}
              role="radio"
              aria-checked={selected}
              disabled={!isOpen || selectAssetMode.busy}
              onPress={() => (selected ? onClose() : selectAssetMode.run(mode))}
              style={[styles.row, !isOpen && styles.dimmed]}
              lit={colors.hover}
            >
              <Body style={[styles.title, selected && styles.selected]}>{t(key)}</Body>
              {selected ? (
                <Text aria-hidden style={styles.selected}>
                  ✓
                </Text>
              ) : (
                comingSoon.includes(mode) && <Label>{t('markets.futures.sheets.comingSoon')}</Label>
              )}
            </PressableRow>
          )
        })}
      </RadioGroup>
    </BottomSheet>
  )
}

const styles = StyleSheet.create({
  info: { letterSpacing: 0, lineHeight: 17, paddingBottom: spacing.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.md,
    minHeight: 52,
    marginHorizontal: -spacing.sm,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.md,
  },
  dimmed: { opacity: 0.4 },
  title: { flexShrink: 1, fontFamily: type.displayMedium, fontSize: 15 },
  selected: { color: colors.brand },
})
