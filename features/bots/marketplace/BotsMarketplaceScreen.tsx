/*
 * Lists shared templates as cards for signed-in users, with chips that narrow them to one strategy
 * type. The chosen type lives in the screen's state and goes into the query, so the narrowing is
 * left to the request and not done on loaded rows. If the answer says that the feature is
 * disabled, an offline panel takes the place of both chips and cards.
 */
import { useState } from 'react'
import { Chips } from '#/core/inputs/Chips'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { SkeletonList } from '#/core/ui/Skeleton'
import { useBrowseTemplates } from '#/features/bots/botQueries'
import type { BotType } from '#/features/bots/botRules'
import { CcCanvas, CcScroll } from '#/features/bots/console/CcCanvas'
import { CommandHeader } from '#/features/bots/console/CommandHeader'
import { cc, ccTypeGlyph } from '#/features/bots/console/palette'
import { Reveal } from '#/features/bots/console/Reveal'
import { EmptyPanel, LoginRequiredPanel, SystemOfflinePanel } from '#/features/bots/console/statePanels'
import { Prose } from '#/features/bots/console/texts'
import { useBotNames } from '#/features/bots/useBotNames'
import { TemplateCard } from './TemplateCard'

/** Strategies that people have shared, to be cloned into a draft. */
export function BotsMarketplaceScreen() {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const [type, setType] = useState<BotType | 'ALL'>('ALL')
  // `ALL` is a value of this screen alone: the request leaves the type undefined instead. It asks
  // for the first page, of 50 templates.
  const templates = useBrowseTemplates(
    { strategyType: type === 'ALL' ? undefined : type, page: 1, size: 50 },
    signedIn,
  )
  // Made on every render, as a hook must be, but attached only while signed in, since the login
  // panel has nothing to refetch.
  const refreshControl = usePullToRefresh(templates.refetch)
  return (
    <CcCanvas>
      <CcScroll refreshControl={signedIn ? refreshControl : undefined}>
        <CommandHeader title={t('bots.marketplace.title')} subtitle={t('bots.marketplace.subtitle')} />
        {signedIn ? (
          <>
            {templates.data?.disabled ? (
              <SystemOfflinePanel />
            ) : (
              <>
                <TypeChips type={type} onChange={setType} />
                <Templates templates={templates} />
              </>
            )}
            <Prose size={11} color={cc.faint}>
              {t('bots.marketplace.disclaimer')}
            </Prose>
          </>
        ) : (
          <LoginRequiredPanel
            glyph="◫"
            title={t('bots.marketplace.loginTitle')}
            body={t('bots.marketplace.loginDesc')}
          />
        )}
      </CcScroll>
    </CcCanvas>
  )
}

/**
 * The types that get a chip, in this order. `as const` keeps them as literals, so that each fits
 * `BotType`. A type without a chip, such as `SIGNAL`, can only turn up under `ALL`.
 */
const shown = ['RECURRING_BUY', 'SPOT_GRID', 'DCA', 'FUTURES_GRID'] as const

/**
 * `ALL` isn't a strategy type and has no glyph or type name, so it is put ahead of the mapped ones
 * with a label of its own.
 */
function TypeChips({ type, onChange }: { type: BotType | 'ALL'; onChange: (type: BotType | 'ALL') => void }) {
  const { t } = useTranslation()
  const { typeName } = useBotNames()
  return (
    <Chips
      options={[
        { value: 'ALL', label: t('bots.marketplace.all') },
        ...shown.map((value) => ({ value, label: `${ccTypeGlyph(value)} ${typeName(value)}` })),
      ]}
      value={type}
      onChange={onChange}
    />
  )
}

/**
 * Takes the whole query and not just its rows, because `QueryView` also draws the loading and
 * failed states. The empty panel appears below the chips, which stay in place so that another type
 * can be picked.
 */
function Templates({ templates }: { templates: ReturnType<typeof useBrowseTemplates> }) {
  const { t } = useTranslation()
  return (
    <QueryView
      query={templates}
      loading={<SkeletonList rows={5} />}
      isEmpty={({ rows }) => rows.length === 0}
      empty={
        <EmptyPanel
          glyph="◫"
          tab={t('bots.marketplace.emptyTab')}
          title={t('bots.marketplace.emptyTitle')}
          body={t('bots.marketplace.emptyDesc')}
        />
      }
    >
      {({ rows }) =>
        rows.map((template, place) => (
          <Reveal key={template.id} index={place}>
            <TemplateCard template={template} />
          </Reveal>
        ))
      }
    </QueryView>
  )
}
