/*
 * Shows a screen's title, with an optional subtitle and, on request, the counts of bots. A single
 * test, whether more than 0 bots run, sets the dot, the word beside it and the color of the
 * running count, so these can't disagree.
 */
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { Row } from '#/core/ui/layout'
import { cc, ccRadius, ccSpace } from './palette'
import { StatusDot } from './StatusDot'
import { Heading, MicroLabel, Mono, Prose } from './texts'

interface CommandHeaderProps {
  title: string
  subtitle?: string
  /** Shows how many bots there are, and how many of them run. */
  showTelemetry?: boolean
  /**
   * Has no effect without showTelemetry. When it is left out there, it counts as 0 and the header
   * shows idle.
   */
  running?: number
  total?: number
}

export function CommandHeader(props: CommandHeaderProps) {
  const { title, subtitle, showTelemetry = false, running = 0, total = 0 } = props
  const { t } = useTranslation()
  const live = running > 0
  const color = live ? cc.lime : cc.dim
  // The telemetry appears twice: as a pill beside the title and as a row of counts below it. The
  // subtitle is tested against undefined, so an empty text would still take up a line.
  return (
    <View style={styles.header}>
      <Row style={styles.row}>
        <Heading style={styles.title}>{title}</Heading>
        {showTelemetry && (
          <Row style={styles.pill}>
            <StatusDot tone={live ? 'lime' : 'dim'} live={live} size={6} />
            <MicroLabel color={color}>{t(live ? 'bots.console.live' : 'bots.console.idle')}</MicroLabel>
          </Row>
        )}
      </Row>
      {showTelemetry && (
        <Row style={styles.row}>
          <Mono weight="bold" color={color}>
            {running}
          </Mono>
          <MicroLabel>{t('bots.console.running')}</MicroLabel>
          <View style={styles.dot} />
          <Mono weight="bold">{total}</Mono>
          <MicroLabel>{t('bots.console.deployed')}</MicroLabel>
        </Row>
      )}
      {subtitle !== undefined && <Prose color={cc.dim}>{subtitle}</Prose>}
    </View>
  )
}

/**
 * The title takes the free width, which pushes the pill to the far end. The dot's radius of 2 is
 * more than half of its width of 3, so it comes out round.
 */
const styles = StyleSheet.create({
  header: { gap: 6 },
  row: { gap: ccSpace.sm },
  title: { flex: 1 },
  pill: {
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: ccRadius.full,
    backgroundColor: cc.raised,
  },
  dot: { width: 3, height: 3, borderRadius: 2, backgroundColor: cc.faint },
})
