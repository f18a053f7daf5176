/*
 * Renders the extra rows of an opened launchpad card from a single project record: the sold share
 * of an ended sale, the sale window, the subscription limits, the distribution date and the link
 * chips. It keeps no state and sends no request. Apart from the sale window, each block first
 * tests whether the record gives it something to show, so a sparse record simply makes a shorter
 * card.
 */
import { plain } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { Chip } from '#/core/inputs/Chip'
import { openLink } from '#/core/platform/links'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { FigureRow, StackedFigure } from '#/core/ui/StackedFigure'
import { Label, Num } from '#/core/ui/text'
import type { IeoProject } from '#/features/launches/ieoRecords'
import { fmtLaunchpadDate } from '#/features/launches/launchTime'
import { isWebAddress } from './projectRules'

/** What only an open card shows. */
export function ProjectDetails({ project }: { project: IeoProject }) {
  const { t } = useTranslation()
  const { status, progressPct, startTime, endTime, min, max, distributionDate } = project
  // A limit of 0 means that there is none, as in checkSubscription, which tests a bound only when
  // it is above 0. With min 50 and max 0 the row shows 50 and a dash.
  const limit = (amount: number) => (amount === 0 ? '—' : plain(amount))
  const links = [
    ['earn.launchpad.website', project.websiteUrl],
    ['earn.launchpad.twitter', project.twitterUrl],
    ['earn.launchpad.telegram', project.telegramUrl],
  ] as const
  // Keeps only addresses that begin with an http or https scheme, so an empty one gets no chip.
  // When none is left, the whole row is dropped.
  const shown = links.filter(([, address]) => isWebAddress(address))
  return (
    <>
      {status === 'ended' && (
        <Row between>
          <Label>{t('launchpad.finalResult')}</Label>
          <Num size={13}>{t('earn.launchpad.percentSold', { pct: fmtAmount(progressPct, 1) })}</Num>
        </Row>
      )}
      <StackedFigure
        label={t('p2p.orderNew.window')}
        value={`${fmtLaunchpadDate(startTime)} → ${fmtLaunchpadDate(endTime)}`}
      />
      {(min > 0 || max > 0 || distributionDate !== '') && (
        <FigureRow>
          {(min > 0 || max > 0) && (
            <StackedFigure
              label={t('earn.launchpadDetail.allocationLabel')}
              value={t('launchpad.minMax', { min: limit(min), max: limit(max) })}
            />
          )}
          {distributionDate !== '' && (
            <StackedFigure
              label={t('earn.launchpad.distributionDate')}
              value={fmtLaunchpadDate(distributionDate)}
            />
          )}
        </FigureRow>
      )}
      {shown.length > 0 && (
        <Row style={{ flexWrap: 'wrap', gap: spacing.sm }}>
          {shown.map(([name, address]) => (
            <Chip key={name} label={t(name)} onPress={() => void openLink(address).catch(() => {})} />
          ))}
        </Row>
      )}
    </>
  )
}
