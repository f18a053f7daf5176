/*
 * Builds the panels that stand in for a screen's content when the bot service is off, a login is
 * needed or there is nothing to list. All three fill the same private `StatePanel`, which sets
 * glyph, title, body and any extras in one centred column and brings it in through `Reveal`. They
 * differ in tab name, tone, glyph and what they offer to press. `CcQuickLink` stands apart from
 * them as a pressable tile with a glyph and a label.
 */
import { router } from 'expo-router'
import type { ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { CcButton } from './CcButton'
import { cc, ccRadius, ccSpace, ccToneColor, tint, type CcTone } from './palette'
import { BracketPanel } from './panels'
import { Reveal } from './Reveal'
import { Heading, MicroLabel, Mono, Prose } from './texts'

interface StatePanelProps {
  tab: string
  tone?: CcTone
  glyph: string
  /** Between the glyph and the title. */
  above?: ReactNode
  title: string
  body: string
  children?: ReactNode
}

/**
 * Without a `tone` the glyph falls back to `cc.dim` and the tab name to `cc.faint`. Lime is the
 * one tone that also tints the glyph's frame; with amber just the glyph and the tab name take the
 * colour. The glyph is hidden from screen readers, so title and body must carry the whole message.
 */
function StatePanel(props: StatePanelProps) {
  const { tab, tone, glyph, above, title, body, children } = props
  return (
    <Reveal>
      <BracketPanel tabLabel={tab} tone={tone}>
        <View style={styles.content}>
          <View aria-hidden style={[styles.glyph, tone === 'lime' && styles.limeGlyph]}>
            <Mono size={22} weight="bold" color={ccToneColor(tone)}>
              {glyph}
            </Mono>
          </View>
          {above}
          <Heading size={18} style={styles.centred}>
            {title}
          </Heading>
          <Prose color={cc.dim} style={styles.centred}>
            {body}
          </Prose>
          {children}
        </View>
      </BracketPanel>
    </Reveal>
  )
}

/** Shown while the exchange has switched off its bot service for everybody. */
export function SystemOfflinePanel({ title, body }: { title?: string; body?: string }) {
  // The defaults apply to an absent `title` or `body` alone. An empty string is shown as it is,
  // since `??` doesn't replace it.
  const { t } = useTranslation()
  return (
    <StatePanel
      tab={t('bots.console.standby')}
      tone="amber"
      glyph="◍"
      above={
        <>
          <Mono weight="bold" color={cc.amber}>
            {t('bots.console.offline')}
          </Mono>
          <MicroLabel>{t('bots.console.awaiting')}</MicroLabel>
        </>
      }
      title={title ?? t('bots.disabled.title')}
      body={body ?? t('bots.disabled.desc')}
    />
  )
}

interface PanelProps {
  title: string
  body: string
  glyph?: string
}

export function LoginRequiredPanel({ title, body, glyph = '⌬' }: PanelProps) {
  // The login is pushed onto the stack, so the screen with this panel stays beneath it.
  const { t } = useTranslation()
  return (
    <StatePanel tab={t('bots.console.authRequired')} tone="lime" glyph={glyph} title={title} body={body}>
      <CcButton
        label={t('bots.console.authenticate')}
        onPress={() => router.push('/(auth)/login')}
        style={styles.action}
      />
    </StatePanel>
  )
}

interface EmptyPanelProps extends PanelProps {
  tab?: string
  actionLabel?: string
  /**
   * Needs an `actionLabel` as well: with just one of the two, the panel has no button.
   */
  onAction?: () => void
}

export function EmptyPanel({ title, body, glyph = '∅', tab, actionLabel, onAction }: EmptyPanelProps) {
  const { t } = useTranslation()
  return (
    <StatePanel tab={tab ?? t('bots.console.noRecords')} glyph={glyph} title={title} body={body}>
      {actionLabel !== undefined && onAction && (
        <CcButton label={actionLabel} onPress={onAction} style={styles.action} />
      )}
    </StatePanel>
  )
}

export function CcQuickLink({
  label,
  glyph,
  onPress,
}: {
  label: string
  glyph: string
  onPress: () => void
}) {
  // A link by role, but where it leads is up to `onPress`. Its `flex: 1` is meant for a row, where
  // several links share the width equally. Screen readers get `label` alone, without the glyph.
  return (
    <Pressable
      role="link"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.link, pressed && styles.pressedLink]}
    >
      <Mono weight="bold" color={cc.lime}>
        {glyph}
      </Mono>
      <Mono size={13}>{label}</Mono>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', gap: ccSpace.sm, paddingVertical: ccSpace.sm },
  centred: { textAlign: 'center' },
  glyph: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: ccRadius.md,
    borderWidth: 1,
    borderColor: cc.lineStrong,
    backgroundColor: cc.raised,
  },
  limeGlyph: { borderColor: tint(cc.lime, 0x33), backgroundColor: cc.limeFaint },
  action: { alignSelf: 'stretch', marginTop: ccSpace.sm },
  link: {
    flex: 1,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: ccSpace.sm,
    borderRadius: ccRadius.md,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: cc.line,
    backgroundColor: cc.panel,
  },
  pressedLink: { backgroundColor: cc.press, borderColor: tint(cc.lime, 0x44) },
})
