/*
 * Shows the user's lead trader profile as a form, which is open for changes or only for reading
 * depending on the record. `useOwnProfile` owns the draft: each field shows its value from there
 * and reports edits through `change`, and the button hands over to `save`. What the user may do is
 * taken from `record`, never from the draft, so typing can't alter it.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native'
import { urlOf } from '#/core/api/config'
import { TextField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { Input } from '#/core/inputs/Input'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Divider, Labelled } from '#/core/ui/layout'
import { GoldNote } from '#/core/ui/states'
import { Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { TraderAvatar } from '#/core/ui/TraderAvatar'
import { IntroductionField } from '#/features/copy-trading/IntroductionField'
import type { OwnTraderProfile } from '#/features/copy-trading/leadQueries'
import { RejectedCard } from '#/features/copy-trading/RejectedCard'
import { useOwnProfile } from './useOwnProfile'

/**
 * Shown only as a placeholder; an empty field stays empty in the draft.
 */
const PAIRS_EXAMPLE = 'BTC/USDT, ETH/USDT'

export function ProfileForm({ record }: { record: OwnTraderProfile }) {
  const { t } = useTranslation()
  const form = useOwnProfile(record)
  const { draft, change, uploading } = form
  // `editable` is checked before `status` in the notices. A record with status 0 that is already
  // marked as approved is editable, and so gets the form without the pending notice.
  const { editable, status } = record
  // These three texts are needed here because each labels its field; for the pairs and the share
  // the same text is also the spoken label, since a plain `Input` stands apart from its `Labelled`
  // heading.
  const [name, pairs, share] = [
    t('account.profile.displayName'),
    t('copyTrading.profile.pairs'),
    t('social.copyTrading.profile.profitShare'),
  ]
  // With `handled`, a tap on a button works at once while the keyboard is open, instead of only
  // closing it. A record that isn't editable passes no button text and locks the fields and the
  // picture, though all values stay readable. The picture and the link below it start the same
  // upload, so both are disabled while one runs. An empty `avatar` gives no address, because
  // `urlOf` is meant for a stored path. The share field accepts more than the cap; the limit is
  // applied on saving.
  return (
    <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
      {!editable && status === 0 && <GoldNote text={t('copyTrading.profile.pendingNotice')} />}
      {!editable && status === -1 && <RejectedCard reason={record.remarks} />}
      <Form
        of={{ busy: form.saving }}
        button={editable ? t('common.save') : undefined}
        // Saved during the upload, the profile would keep the old picture.
        disabled={uploading}
        onSubmit={form.save}
      >
        <View style={styles.picture}>
          <Pressable
            role="button"
            aria-label={t('copyTrading.profile.changeAvatar')}
            disabled={!editable || uploading}
            onPress={form.pickAvatar}
            style={fades()}
          >
            <TraderAvatar
              address={draft.avatar ? urlOf(draft.avatar) : undefined}
              nickname={draft.nickname}
              size={88}
            />
          </Pressable>
          {editable && (
            <TextLink
              role="button"
              title={uploading ? t('auth.l3Upload.uploading') : t('copyTrading.profile.changeAvatar')}
              disabled={uploading}
              onPress={form.pickAvatar}
            />
          )}
        </View>
        <Divider />
        <TextField
          label={name}
          placeholder={t('copyTrading.profile.nicknamePh')}
          maxLength={50}
          editable={editable}
          value={draft.nickname}
          onChangeText={(nickname) => change({ nickname })}
        />
        <IntroductionField
          placeholder={t('copyTrading.profile.introPh')}
          editable={editable}
          value={draft.introduction}
          onChangeText={(introduction) => change({ introduction })}
        />
        <Labelled label={pairs}>
          <Input
            aria-label={pairs}
            placeholder={PAIRS_EXAMPLE}
            autoCapitalize="characters"
            autoCorrect={false}
            editable={editable}
            value={draft.coins}
            onChangeText={(coins) => change({ coins })}
          />
          <Label style={styles.hint}>{t('copyTrading.profile.pairsHint')}</Label>
        </Labelled>
        <Labelled label={share}>
          <Input
            aria-label={share}
            placeholder="0"
            keyboardType="decimal-pad"
            editable={editable}
            value={draft.profitSharePct}
            onChangeText={(profitSharePct) => change({ profitSharePct })}
            rightSlot={<Label>%</Label>}
          />
          <Label style={styles.hint}>
            {t('copyTrading.profile.shareHint', { cap: record.profitShareCap })}
          </Label>
        </Labelled>
      </Form>
    </ScrollView>
  )
}

/**
 * `content` sets the gap between the notices and the form, and `picture` centers the avatar above
 * its link.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, paddingBottom: spacing.xxl, gap: spacing.lg },
  picture: { alignItems: 'center', gap: spacing.sm },
  hint: { color: colors.textMuted, letterSpacing: 0 },
})
