/*
 * Draws the terms of an ad: two free texts, the identity demand, two minimum counts and a country.
 * It keeps no state of its own: each field shows a value of the draft in `form` and hands a part
 * with one changed field to `change`, which merges it into the draft. The identity switch also
 * obeys `needsIdentity`, which outweighs the draft.
 */
import type { ComponentProps } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { Input } from '#/core/inputs/Input'
import { Switch } from '#/core/inputs/Switch'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Divider, Labelled, Row } from '#/core/ui/layout'
import { Body, Label } from '#/core/ui/text'
import { FieldLabel } from '#/features/p2p/FieldLabel'
import { CountryField } from './CountryField'
import { typedCount } from './postAdRules'
import type { PostAd } from './usePostAd'

/** Remarks, the automatic reply, and what is required of people who take the ad. */
export function TermsCard({ form }: { form: PostAd }) {
  const { t } = useTranslation()
  const { draft, change } = form
  return (
    <Card style={styles.card}>
      <Words
        lines={3}
        label={t('p2p.postAd.remark')}
        placeholder={t('p2p.postAd.remarkPlaceholder')}
        value={draft.remark}
        onChangeText={(remark) => change({ remark })}
      />
      <Words
        lines={2}
        label={t('p2p.postAd.autoReply')}
        placeholder={t('p2p.postAd.autoReplyPlaceholder')}
        value={draft.autoReply}
        onChangeText={(autoReply) => change({ autoReply })}
      />
      <Divider />
      <IdentitySwitch form={form} />
      <Row style={styles.counts}>
        <Count
          label={t('p2p.postAd.minRegisteredDays')}
          placeholder={t('p2p.postAd.minRegisteredDaysPlaceholder')}
          value={draft.minDays}
          onChangeText={(typed) => change({ minDays: typedCount(typed) })}
        />
        <Count
          label={t('p2p.postAd.minCompletedTrades')}
          placeholder={t('p2p.postAd.minCompletedTradesPlaceholder')}
          value={draft.minTrades}
          onChangeText={(typed) => change({ minTrades: typedCount(typed) })}
        />
      </Row>
      <Label>{t('mobile.p2p.requirementsHint')}</Label>
      <CountryField value={draft.country} onChange={(country) => change({ country })} />
    </Card>
  )
}

type FieldProps = ComponentProps<typeof Input> & { label: string }

/**
 * `lines` only sets the least height: 3 lines give 24 + 20 * 3 = 84, and 2 give 64. The style
 * stands after the spread, so a `style` passed in would be replaced, while the other defaults can
 * be overridden.
 */
const Words = ({ label, lines, ...field }: FieldProps & { lines: number }) => (
  <Labelled label={<FieldLabel optional text={label} />}>
    <Input
      multiline
      aria-label={label}
      autoCapitalize="sentences"
      {...field}
      style={[styles.words, { minHeight: 24 + 20 * lines }]}
    />
  </Labelled>
)

/**
 * The number pad is only a hint to the system, as other characters can still be pasted. That is
 * why the callers pass the text through `typedCount`, which makes "007" into "7".
 */
const Count = ({ label, ...field }: FieldProps) => (
  <Labelled label={label} style={styles.half}>
    <Input aria-label={label} keyboardType="number-pad" {...field} />
  </Labelled>
)

/**
 * The Pressable comes first and so lies beneath the rest. The words let touches through to it, and
 * the switch on top takes its own. Screen readers and the Tab key skip the Pressable, so they meet
 * one control and not two.
 */
function IdentitySwitch({ form: { draft, change, needsIdentity } }: { form: PostAd }) {
  const { t } = useTranslation()
  const name = t('p2p.postAd.requireKyc')
  // A forced demand shows as on without being written into the draft; `adForm` joins the same two
  // values again when it builds what is sent.
  const on = draft.requireKyc || needsIdentity
  const choose = (requireKyc: boolean) => change({ requireKyc })
  return (
    <Row style={[styles.identity, needsIdentity && styles.forced]}>
      {/* The whole line turns the switch. */}
      <Pressable
        aria-hidden
        tabIndex={-1}
        disabled={needsIdentity}
        onPress={() => choose(!on)}
        style={StyleSheet.absoluteFill}
      />
      <View style={[styles.half, styles.untouched]}>
        <Body>{name}</Body>
        <Label style={styles.hint}>{t('p2p.postAd.requireKycHint')}</Label>
        <Label style={[styles.hint, styles.small]}>
          {t(needsIdentity ? 'p2p.postAd.requireKycPlatformLocked' : 'p2p.postAd.requireKycRegionNote')}
        </Label>
      </View>
      <Switch label={name} on={on} disabled={needsIdentity} onChange={choose} />
    </Row>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  words: { textAlignVertical: 'top' },
  identity: { gap: spacing.md },
  forced: { opacity: 0.5 },
  untouched: { pointerEvents: 'none' },
  hint: { lineHeight: 17, letterSpacing: 0 },
  small: { fontSize: 11, color: colors.textMuted },
  counts: { alignItems: 'flex-end', gap: spacing.md },
  half: { flex: 1, gap: 4 },
})
