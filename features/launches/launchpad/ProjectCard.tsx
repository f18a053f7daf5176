/*
 * Draws one token sale as a card that folds open into its details and the subscription panel.
 * Whether it is open is not kept here but in the shared form, whose `openId` names a single
 * project, so opening one card closes another. The summary, the body and the button at the foot
 * all use the same toggle, though the body does so just while the card is closed. The project's
 * stored status picks the colours, the countdown and the wording of the button, while the
 * favorites store feeds the star.
 */
import { useState } from 'react'
import { Image, Keyboard, Pressable, StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { readUtcMs } from '#/core/format/time'
import { ToggleButton } from '#/core/inputs/ToggleButton'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { fades } from '#/core/ui/fades'
import { Card, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { ProgressBar } from '#/core/ui/ProgressBar'
import { Body, Label, Num, type NumTone, Pill, Text } from '#/core/ui/text'
import type { IeoProject } from '#/features/launches/ieoRecords'
import { Countdown } from './Countdown'
import { useIeoFavorites } from './favorites'
import { ProjectDetails } from './ProjectDetails'
import { isNew, isWebAddress } from './projectRules'
import { SubscribePanel, type SubscribePanelProps } from './SubscribePanel'

/**
 * `satisfies` checks the values against the tones that exist but keeps the exact keys, so that a
 * status can be used as the index.
 */
const tones = { live: 'up', upcoming: 'gold', ended: 'plain' } as const satisfies Record<string, NumTone>

export function ProjectCard({ project, isSubscribed, form }: SubscribePanelProps) {
  const { status, shortDescription } = project
  // Decides three things below: where the banner stands and how high it is, what a press on the
  // body does, and whether the foot holds the panel or the button.
  const isOpen = form.openId === project.id
  const toggle = () => form.toggleProjectPanel(project)
  return (
    <Card style={styles.card}>
      <View style={[styles.strip, { backgroundColor: strips[status] }]} />
      {!isOpen && <Banner address={project.bannerUrl} height={84} />}
      {/*
        A press anywhere on the body opens the card. Only its summary also closes it: the second tap of a double tap lands
        below that, and what has been typed would be lost. Beside the open form, a press closes the keyboard as anywhere
        else. Screen readers find the button in it, and the links.
      */}
      <PressableRow
        accessible={false}
        tabIndex={-1}
        onPress={isOpen ? Keyboard.dismiss : toggle}
        style={styles.body}
        lit={isOpen ? 'transparent' : undefined}
      >
        <PressableRow role="button" aria-expanded={isOpen} onPress={toggle} style={styles.summary}>
          <Head project={project} isSubscribed={isSubscribed} />
          {shortDescription !== '' && (
            <Label numberOfLines={2} style={styles.about}>
              {shortDescription}
            </Label>
          )}
          <Sale project={project} />
        </PressableRow>
        <Star project={project} />
        {isOpen && (
          <>
            <Banner address={project.bannerUrl} height={120} />
            <ProjectDetails project={project} />
          </>
        )}
        <Deadline project={project} />
      </PressableRow>
      <View style={styles.foot}>
        {isOpen ? (
          <SubscribePanel project={project} isSubscribed={isSubscribed} form={form} />
        ) : (
          <Invitation project={project} isSubscribed={isSubscribed} onPress={toggle} />
        )}
      </View>
    </Card>
  )
}
/**
 * May stand below the component that uses it, because it is read while rendering, when the whole
 * module has already run.
 */
const strips = { live: colors.green, upcoming: colors.gold, ended: colors.textMuted }

function Banner({ address, height }: { address: string; height: number }) {
  // Once loading has failed, the banner stays away for as long as it is mounted, instead of
  // leaving an empty strip. The closed and the open card mount separate banners, so opening the
  // card tries the address again.
  const [failed, setFailed] = useState(false)
  // The address comes from the server as free text; anything that `isWebAddress` turns down is
  // never given to the image.
  if (failed || !isWebAddress(address)) return null
  return (
    <Image
      aria-hidden
      source={{ uri: address }}
      resizeMode="cover"
      onError={() => setFailed(true)}
      style={[styles.banner, { height }]}
    />
  )
}

function Head({ project, isSubscribed }: { project: IeoProject; isSubscribed: boolean }) {
  const { t } = useTranslation()
  const { name, coin, logoUrl, status, isHot, kycRequired } = project
  // `Date.now` is passed as a function, so React calls it once on mount. The "new" mark is then
  // judged against the same moment on later renders and can't vanish while the user is looking at
  // the card.
  const [seenAt] = useState(Date.now)
  return (
    <>
      <Row style={styles.head}>
        <CoinLogo coin={coin} logo={logoUrl} size={44} />
        <View style={styles.names}>
          <Body numberOfLines={1} style={styles.name}>
            {name || coin}
          </Body>
          <Label>{coin}</Label>
        </View>
      </Row>
      <Row style={styles.pills}>
        {isHot && <Pill tone="down" text={t('earn.launchpad.hot')} />}
        {isNew(project, seenAt) && <Pill tone="up" text={t('nav.header.badge.new')} />}
        {kycRequired && <Pill tone="gold" text={t('earn.launchpad.kycRequiredBadge')} />}
        {isSubscribed && <Pill tone="up" text={t('earn.launchpad.subscribed')} />}
        <Pill tone={tones[status]} text={t(`earn.launchpad.${status}`)} />
      </Row>
    </>
  )
}

/** Stands beside the button that opens the card, not inside it, so that a screen reader finds both. */
function Star({ project }: { project: IeoProject }) {
  const { t } = useTranslation()
  // The favorites are kept as texts, so the numeric id has to be converted, or `includes` would
  // find no match.
  const id = String(project.id)
  // Picks out a yes or no instead of the list, so that a star pressed on another card leaves this
  // value as it was.
  const isFavorite = useIeoFavorites(({ favorites }) => favorites.includes(id))
  const toggle = useIeoFavorites((store) => store.toggle)
  return (
    <View style={styles.star}>
      <ToggleButton
        label={`${t('launchpad.favorite')}: ${project.name || project.coin}`}
        on={isFavorite}
        onPress={() => toggle(id)}
      >
        <Text tight style={[styles.starMark, isFavorite && styles.starred]}>
          {isFavorite ? '★' : '☆'}
        </Text>
      </ToggleButton>
    </View>
  )
}

function Sale({ project }: { project: IeoProject }) {
  const { t } = useTranslation()
  // Printed and drawn progress differ in one way: the bar is held between 0 and 100, while the
  // number is shown as it was mapped. The total to raise needs both a count and a price, and its
  // row is left out if either is 0; 1,000,000 tokens at 0.5 make 500,000 USDT.
  const { price, progressPct, soldCount, allCount, coin, status } = project
  return (
    <View style={styles.sale}>
      <Row between>
        <Label>{t('common.price')}</Label>
        <Num>
          {fmtAmount(price, 12)} <Label>USDT</Label>
        </Num>
      </Row>
      <Row between>
        <Label>{t('wallet.fiatWithdraw.colSold')}</Label>
        <Num size={13} tone={status === 'live' ? 'up' : 'plain'}>{`${fmtAmount(progressPct, 1)}%`}</Num>
      </Row>
      <ProgressBar percent={Math.min(100, Math.max(0, progressPct))} />
      <Row between>
        <Num size={12} tone="muted">
          {fmtAmount(soldCount, 0)}
        </Num>
        <Num size={12} tone="muted">{`${fmtAmount(allCount, 0)} ${coin}`}</Num>
      </Row>
      {allCount > 0 && price > 0 && (
        <Row between>
          <Label>{t('launchpad.totalRaise')}</Label>
          <Num size={13}>{`${fmtAmount(allCount * price, 0)} USDT`}</Num>
        </Row>
      )}
    </View>
  )
}

/**
 * Counts down to the end of a live sale or to the start of an upcoming one. The status is the one
 * found when the project was read, so a countdown that reaches zero stays there until the projects
 * are read again.
 */
function Deadline({ project: { status, startTime, endTime } }: { project: IeoProject }) {
  const { t } = useTranslation()
  // A live sale may have no known end. The target is then 0, for which `Countdown` shows nothing.
  if (status === 'live')
    return <Countdown target={readUtcMs(endTime)} prefix={t('earn.page.endsIn')} tone="up" />
  if (status === 'ended') return null
  return <Countdown target={readUtcMs(startTime)} prefix={t('earn.launchpad.startsIn')} tone="gold" />
}

/**
 * Typed as a record over the status, so that a status added to the type won't compile until it has
 * a text here.
 */
const invitations: Record<IeoProject['status'], TextKey> = {
  live: 'earn.launchpadDetail.subscribe',
  upcoming: 'earn.launchpad.upcoming',
  ended: 'earn.launchpad.viewResults',
}

interface InvitationProps {
  project: IeoProject
  isSubscribed: boolean
  onPress: () => void
}

function Invitation({ project, isSubscribed, onPress }: InvitationProps) {
  const { t } = useTranslation()
  const { status, name, coin } = project
  // A joined sale that is still to come or running has nothing left to press here, so the button
  // is disabled. An ended one stays pressable, since it leads to the results. The body of a joined
  // card still opens it in either case.
  const isDone = isSubscribed && status !== 'ended'
  // A joined live sale borrows the muted look of an upcoming one, so that its disabled button does
  // not appear in the green of an open offer.
  const look = isDone ? 'upcoming' : status
  const text = isDone ? t('earn.launchpad.subscribed') : t(invitations[status])
  return (
    <Pressable
      role="button"
      aria-label={`${text}: ${name || coin}`}
      disabled={isDone}
      onPress={onPress}
      style={fades([styles.invitation, grounds[look]])}
    >
      <Text style={[styles.invitationText, { color: inks[look] }]}>{text}</Text>
    </Pressable>
  )
}

/**
 * The star is positioned absolutely over the top right corner, at the same distance as the body's
 * padding. The head keeps 40 free on its right for it; with less, a long name would run under the
 * star.
 */
const styles = StyleSheet.create({
  card: { padding: 0, overflow: 'hidden' },
  strip: { height: 3 },
  banner: { width: '100%', backgroundColor: colors.surface },
  body: { gap: spacing.md, padding: spacing.lg, paddingBottom: spacing.md },
  foot: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingBottom: spacing.lg },
  summary: { gap: spacing.md },
  head: { gap: spacing.md, paddingRight: 40 },
  names: { flex: 1, gap: 1 },
  name: { fontFamily: type.sansBold, fontSize: 16 },
  pills: { flexWrap: 'wrap', gap: 6 },
  about: { lineHeight: 17 },
  sale: { gap: spacing.sm },
  star: { position: 'absolute', top: spacing.lg, right: spacing.lg },
  starMark: { minWidth: 30, color: colors.textMuted, fontSize: 24, lineHeight: 30, textAlign: 'right' },
  starred: { color: colors.gold },
  invitation: { minHeight: 44, alignItems: 'center', justifyContent: 'center', borderRadius: radius.sm },
  invitationText: { fontFamily: type.sansBold, fontSize: 13 },
  live: { backgroundColor: colors.green },
  upcoming: { backgroundColor: colors.surface },
  ended: { borderWidth: 1, borderColor: colors.border },
})
/**
 * Has to stand below `styles`, which it reads as soon as the module runs. Its keys match those of
 * `inks`, because `look` picks the background and the text colour together.
 */
const grounds = { live: styles.live, upcoming: styles.upcoming, ended: styles.ended }
const inks = { live: colors.onBrand, upcoming: colors.textMuted, ended: colors.green }
