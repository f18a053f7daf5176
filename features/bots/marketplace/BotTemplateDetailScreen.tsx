/*
 * Shows one template with its kind, coins, clone count and parameters, and lets a signed-in user
 * clone it into a draft bot. The route's `id` feeds the query, whose outcome picks between not
 * found, system offline and the template itself. `Template` mounts only once there is a record, so
 * its clone action has one to work from. After a clone, `useCloneTemplate` calls back with the
 * draft's id when the user chooses to open it.
 */
import { router, useLocalSearchParams } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { isRefused } from '#/core/api/failure'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { useTemplateDetail } from '#/features/bots/botQueries'
import type { BotTemplate } from '#/features/bots/botRecords'
import { CcButton } from '#/features/bots/console/CcButton'
import { CcCanvas, CcScroll } from '#/features/bots/console/CcCanvas'
import { cc, ccSpace, ccTypeGlyph } from '#/features/bots/console/palette'
import { BracketPanel } from '#/features/bots/console/panels'
import { Reveal } from '#/features/bots/console/Reveal'
import { EmptyPanel, LoginRequiredPanel, SystemOfflinePanel } from '#/features/bots/console/statePanels'
import { Heading, MicroLabel, Mono, Prose } from '#/features/bots/console/texts'
import { TemplateKind } from './TemplateCard'
import { paramRows } from './templateRules'
import { useCloneTemplate } from './useCloneTemplate'

export function BotTemplateDetailScreen() {
  const { t } = useTranslation()
  const { id } = useLocalSearchParams()
  const signedIn = useSignedIn()
  // The hook has to run on every render, also when nobody is signed in, so the choice is made in
  // its argument. `String` is needed because a route parameter may be typed as a list or as
  // missing.
  const query = useTemplateDetail(signedIn ? String(id) : '')
  const { data } = query
  // Serves two cases: the request was refused and no data is held, or the answer has no template
  // although it isn't marked as disabled.
  const notFound = (
    <EmptyPanel
      tab={t('bots.console.notFound')}
      title={t('bots.template.notFound')}
      body={t('bots.template.notFoundDesc')}
    />
  )
  // Judged in order. Without a session the login panel wins, whatever the query says. A refusal
  // counts as not found only while no data is held; with earlier data, or after another kind of
  // failure, `QueryView` decides. A disabled answer without a template is not treated as empty, so
  // it reaches the children and shows the offline panel.
  return (
    <CcCanvas>
      <CcScroll>
        {!signedIn ? (
          <LoginRequiredPanel
            glyph="◫"
            title={t('bots.marketplace.loginTitle')}
            body={t('bots.marketplace.loginDesc')}
          />
        ) : isRefused(query.error) && !data ? (
          notFound
        ) : (
          <QueryView
            query={query}
            loading={
              <View style={styles.loading}>
                <Mono color={cc.dim}>{t('bots.template.loading')}</Mono>
              </View>
            }
            isEmpty={({ template, disabled }) => !template && !disabled}
            empty={notFound}
          >
            {({ template }) => (template ? <Template template={template} /> : <SystemOfflinePanel />)}
          </QueryView>
        )}
      </CcScroll>
    </CcCanvas>
  )
}

/**
 * An empty description drops its paragraph together with the rule above it, and a missing coin
 * reads `--`. The parameters must go through `paramRows`, which leaves out names that may hold a
 * secret; drawing `paramsJson` directly would show them.
 */
function Template({ template }: { template: BotTemplate }) {
  const { t } = useTranslation()
  const { name, description, cloneCount, baseCoin, quoteCoin } = template
  // `replace` puts the draft in the place of this page, so going back from it skips the template.
  // The card in the marketplace uses `push` instead.
  const clone = useCloneTemplate(template, (botId) => router.replace(`/bots/${botId}`))
  return (
    <>
      <Reveal index={0}>
        <BracketPanel tabLabel={t('bots.template.tab')} tone="lime">
          <Row style={styles.row}>
            <Mono aria-hidden size={26} weight="bold" color={cc.lime}>
              {ccTypeGlyph(template.strategyType)}
            </Mono>
            <View style={styles.names}>
              <Heading size={20}>{name}</Heading>
              <TemplateKind template={template} />
            </View>
          </Row>
          {description !== '' && (
            <Prose color={cc.dim} style={styles.ruled}>
              {description}
            </Prose>
          )}
          <Row style={styles.row}>
            <Stat label={t('bots.marketplace.cloneCount')} value={String(cloneCount)} color={cc.cyan} />
            <Stat label={t('bots.create.baseCoin')} value={baseCoin || '--'} />
            <Stat label={t('bots.create.quoteCoin')} value={quoteCoin || '--'} />
          </Row>
        </BracketPanel>
      </Reveal>
      <Reveal index={1}>
        <Params params={paramRows(template.paramsJson)} />
      </Reveal>
      <Reveal index={2} style={styles.foot}>
        <CcButton icon="↧" label={t('bots.template.clone')} loading={clone.busy} onPress={clone.confirm} />
        <Prose size={11} color={cc.faint} style={styles.centred}>
          {t('bots.template.cloneNote')}
        </Prose>
      </Reveal>
    </>
  )
}

/**
 * An empty list, which `paramRows` also gives for a JSON array or unreadable text, gets a line of
 * its own. Names can serve as keys because they come from the entries of one object and so can't
 * repeat. The dividing rule starts with the second row: of three parameters, those at places 1 and
 * 2 have it.
 */
function Params({ params }: { params: { name: string; value: string }[] }) {
  const { t } = useTranslation()
  return (
    <BracketPanel tabLabel={t('bots.template.paramsTab')}>
      {params.length === 0 && <Prose color={cc.dim}>{t('bots.template.noParams')}</Prose>}
      {params.map(({ name, value }, place) => (
        <Row key={name} style={[styles.param, place > 0 && styles.ruled]}>
          <MicroLabel style={styles.names}>{name}</MicroLabel>
          <Mono style={styles.value}>{value}</Mono>
        </Row>
      ))}
    </BracketPanel>
  )
}

/**
 * The stats share the row evenly, and a value keeps to one line so that a long one doesn't make
 * its cell taller than the others.
 */
function Stat({ label, value, color }: { label: string; value: string; color?: string }) {
  return (
    <View style={styles.stat}>
      <MicroLabel>{label}</MicroLabel>
      <Mono weight="semi" color={color} numberOfLines={1}>
        {value}
      </Mono>
    </View>
  )
}

/**
 * `names` is used twice: for the title block and for a parameter's name, where its `flex: 1`
 * pushes the value to the right edge. `flexShrink` lets a long value wrap there instead of running
 * out of the row.
 */
const styles = StyleSheet.create({
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  row: { gap: ccSpace.md },
  names: { flex: 1, gap: 4 },
  ruled: { paddingTop: ccSpace.md, borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: cc.line },
  stat: { flex: 1, gap: 3 },
  param: { gap: ccSpace.md },
  value: { flexShrink: 1, textAlign: 'right' },
  foot: { gap: ccSpace.sm },
  centred: { textAlign: 'center' },
})
