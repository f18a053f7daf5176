/*
 * Shows a modal card that offers a newer build, with one button that opens the download address
 * and one that puts the offer off. The card keeps no state: its caller decides through `visible`
 * whether it shows, and `onLater` tells the caller to put it away, whether the wish comes from the
 * button or from the overlay's own request to close. The update button calls only `openLink`, so
 * the card stays until the caller hides it.
 */
import { StyleSheet, View } from 'react-native'
import { Overlay } from '#/core/overlays/Overlay'
import { openLink } from '#/core/platform/links'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Text } from '#/core/ui/text'
import { DOWNLOAD_URL } from './appUpdate'

export function UpdateCard({ visible, onLater }: { visible: boolean; onLater: () => void }) {
  const { t } = useTranslation()
  // Used twice: as the heading on the card and as the label of the overlay.
  const title = t('common.appUpdate.title')
  return (
    <Overlay visible={visible} onRequestClose={onLater} label={title}>
      <View style={styles.backdrop}>
        <View style={styles.card}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <Text style={styles.body}>{t('common.appUpdate.body')}</Text>
          <Button
            title={t('common.appUpdate.update')}
            onPress={() => void openLink(DOWNLOAD_URL).catch(() => {})}
          />
          <Button variant="ghost" title={t('common.appUpdate.later')} onPress={onLater} />
        </View>
      </View>
    </Overlay>
  )
}

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    padding: spacing.lg,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
  card: {
    width: '100%',
    maxWidth: 420,
    padding: spacing.lg,
    gap: spacing.md,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.lg,
    backgroundColor: colors.card,
  },
  title: { fontSize: 18, fontWeight: '700', color: colors.text },
  body: { fontSize: 14, lineHeight: 20, color: colors.textMuted },
})
