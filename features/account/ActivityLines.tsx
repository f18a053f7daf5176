import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Body, Label, Num } from '#/core/ui/text'
import { fmtMoment } from './accountTime'
import type { ActivityLogEntry } from './activity'

interface ActivityLinesProps {
  entry: ActivityLogEntry
  /** Shown for an action without a name. */
  unnamed: string
  color?: string
  timeStyle: Intl.DateTimeFormatOptions
}

/** What happened on the account and when, from which device, and where that was. */
export function ActivityLines({ entry, unnamed, color = colors.text, timeStyle }: ActivityLinesProps) {
  const { t } = useTranslation()
  const { action, time, device, ip, location } = entry
  return (
    <View style={styles.entry}>
      <Row style={styles.line}>
        <Body numberOfLines={1} style={[styles.action, { color }]}>
          {action || unnamed}
        </Body>
        <Num size={12} tone="muted" weight="500">
          {fmtMoment(time, timeStyle)}
        </Num>
      </Row>
      <Row style={styles.line}>
        <Label style={styles.device}>{device || t('account.devices.unknownDevice')}</Label>
        <Num size={12} tone="muted" weight="500">
          {ip || '-'}
        </Num>
      </Row>
      {location !== '' && <Label style={styles.location}>{location}</Label>}
    </View>
  )
}

const styles = StyleSheet.create({
  entry: { gap: 4 },
  line: { gap: spacing.md },
  action: { flex: 1, fontFamily: type.sansBold },
  device: { flex: 1 },
  location: { color: colors.textMuted },
})
