/*
 * Draws a template as a card with two targets: the card as a whole opens the template's page, and
 * a button clones it. A pressable layer fills the card behind the content, which lets touches fall
 * through to it everywhere but on the button. Cloning goes through `useCloneTemplate`, and
 * `TemplateKind` is shared with the template's page, so both places name a template's kind alike.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import type { BotTemplate } from '#/features/bots/botRecords'
import { CcButton } from '#/features/bots/console/CcButton'
import { cc, ccRadius, ccSpace, ccTypeGlyph } from '#/features/bots/console/palette'
import { BracketPanel } from '#/features/bots/console/panels'
import { MicroLabel, Mono, Prose } from '#/features/bots/console/texts'
import { useBotNames } from '#/features/bots/useBotNames'
import { useCloneTemplate } from './useCloneTemplate'

/**
 * The pressable stands first so that its later siblings are drawn over it; placed last, it would
 * cover the clone button. It has no text, hence the label. A block added to the card needs a
 * `pointerEvents` style as well, or it would swallow presses meant for the link.
 */
export function TemplateCard({ template }: { template: BotTemplate }) {
  const { t } = useTranslation()
  const { name, description, cloneCount } = template
  // `push` keeps the marketplace beneath the draft, so going back returns to the list.
  const clone = useCloneTemplate(template, (botId) => router.push(`/bots/${botId}`))
  return (
    <BracketPanel>
      <PressableRow
        role="link"
        aria-label={name}
        onPress={() => router.push(`/bots/template/${template.id}`)}
        style={styles.whole}
        lit={cc.press}
      />
      <Row style={styles.head}>
        <Mono aria-hidden size={20} weight="bold" color={cc.lime} style={styles.glyph}>
          {ccTypeGlyph(template.strategyType)}
        </Mono>
        <View style={styles.names}>
          <Mono size={15} weight="bold" numberOfLines={1}>
            {name}
          </Mono>
          <TemplateKind template={template} />
        </View>
      </Row>
      {description !== '' && (
        <View style={styles.untouched}>
          <Prose color={cc.dim} numberOfLines={1}>
            {description}
          </Prose>
        </View>
      )}
      <Row style={styles.foot}>
        <Row style={styles.clones}>
          <Mono weight="semi" color={cc.cyan}>
            ↧ {cloneCount}
          </Mono>
          <MicroLabel style={styles.fill}>{t('bots.marketplace.cloneCount')}</MicroLabel>
        </Row>
        <CcButton
          small
          variant="outline"
          label={t('bots.marketplace.clone')}
          name={ofSubject(t('bots.marketplace.clone'), name, t)}
          loading={clone.busy}
          onPress={clone.confirm}
        />
      </Row>
    </BracketPanel>
  )
}

/** What kind of bot a template makes, and what it trades. */
export function TemplateKind({ template: { strategyType, symbol } }: { template: BotTemplate }) {
  // The capitals come from the style, so the translated type name itself stays as it is.
  const { typeName } = useBotNames()
  return (
    <Row style={styles.kind}>
      <View style={styles.tag}>
        <Mono size={10} weight="bold" color={cc.dim} style={styles.capitals}>
          {typeName(strategyType)}
        </Mono>
      </View>
      <Mono size={12} color={cc.dim}>
        {symbol}
      </Mono>
    </Row>
  )
}

/**
 * The `pointerEvents` values carry the card's touch rule. `none` takes a block and its children
 * out of touch handling, while `box-none` on the foot does so for the row alone and leaves its
 * children pressable, which the clone button needs. The clone count beside the button is therefore
 * set to `none` again.
 */
const styles = StyleSheet.create({
  whole: { ...StyleSheet.absoluteFill, borderRadius: ccRadius.lg },
  head: { gap: ccSpace.md, pointerEvents: 'none' },
  // Equally wide for every kind, so that the names stand in line.
  glyph: { minWidth: 24, textAlign: 'center' },
  names: { flex: 1, gap: 4 },
  // For a view around the text: Android ignores `pointerEvents` on a text itself.
  untouched: { pointerEvents: 'none' },
  foot: { gap: 6, pointerEvents: 'box-none' },
  clones: { flex: 1, gap: 6, pointerEvents: 'none' },
  fill: { flex: 1 },
  kind: { flexWrap: 'wrap', gap: 6 },
  tag: { paddingHorizontal: 6, paddingVertical: 2, borderRadius: 4, backgroundColor: cc.raised },
  capitals: { textTransform: 'uppercase' },
})
