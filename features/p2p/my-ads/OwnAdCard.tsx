/*
 * Draws one of the user's ads with its price, its remaining and total coins, its limits and three
 * buttons. `useOwnAd` supplies the switching and deleting, and its `busy` blocks all three buttons
 * and shows a spinner meanwhile. Editing sends nothing from here: it opens the posting page with
 * the ad's id. `CaptionedAction` draws each button from an icon, a short caption and a longer
 * name.
 */
import { router } from 'expo-router'
import type { ComponentType } from 'react'
import { ActivityIndicator, Pressable, StyleSheet } from 'react-native'
import { fmtAmount, fmtCoins } from '#/core/format/numbers'
import { IconEdit, IconPause, IconPlay, IconTrash, type IconProps } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { FigureRow, StackedFigure } from '#/core/ui/StackedFigure'
import { Label } from '#/core/ui/text'
import { useAdPriceText } from '#/features/p2p/market/adPrice'
import { OwnAdHead } from './OwnAdHead'
import type { OwnAd } from './ownAds'
import { useOwnAd } from './useOwnAd'

export function OwnAdCard({ ad }: { ad: OwnAd }) {
  const { t } = useTranslation()
  const priceText = useAdPriceText()
  // `toggle` and `remove` open a question first; the request goes out once the user confirms, so
  // `busy` is not yet true while the question is open.
  const { busy, toggle, remove } = useOwnAd(ad)
  // `isOnline` steers the first button, which names what a press will do and not the present
  // state: an online ad gets the pause icon in gold with the caption for offline, an offline ad
  // the play icon in green.
  const { id, isOnline, coin, fiat, surplus, total, minAmount, maxAmount } = ad
  // Ends the name of each button, since a list of cards repeats the same captions. A screen reader
  // can then tell one ad's button from another's by coin and price.
  const of = `${coin} ${priceText(ad)}`
  return (
    <Card style={styles.card}>
      <OwnAdHead ad={ad} />
      <FigureRow>
        <StackedFigure label={t('common.price')} value={priceText(ad)} />
        <StackedFigure
          atEnd
          label={t('p2p.myAds.col.availableTotal')}
          value={bothInReadingOrder(fmtCoins(surplus, 4), fmtCoins(total, 4))}
        />
      </FigureRow>
      <Label>
        {t('p2p.myAds.col.limits')}: {fmtAmount(minAmount, 2)} – {fmtAmount(maxAmount, 2)} {fiat}
      </Label>
      <Divider />
      <Row style={styles.actions}>
        {busy && <ActivityIndicator size="small" color={colors.green} />}
        <CaptionedAction
          Icon={isOnline ? IconPause : IconPlay}
          color={isOnline ? colors.gold : colors.green}
          label={t(isOnline ? 'p2p.dashboard.offline' : 'p2p.dashboard.online')}
          name={`${t(isOnline ? 'p2p.dashboard.takeOffline' : 'p2p.dashboard.goOnline')}: ${of}`}
          disabled={busy}
          onPress={toggle}
        />
        <CaptionedAction
          Icon={IconEdit}
          label={t('common.edit')}
          name={`${t('common.edit')}: ${of}`}
          disabled={busy}
          onPress={() => router.push(`/p2p/post-ad?id=${id}`)}
        />
        <CaptionedAction
          Icon={IconTrash}
          color={colors.red}
          label={t('common.delete')}
          name={`${t('common.delete')}: ${of}`}
          disabled={busy}
          onPress={remove}
        />
      </Row>
    </Card>
  )
}

interface CaptionedActionProps {
  Icon: ComponentType<IconProps>
  label: string
  /** What the button does to which ad, for screen readers. */
  name: string
  /**
   * Left out for editing, which then takes the secondary text colour.
   */
  color?: string
  /**
   * Required, so a new button can't be added without saying when it is blocked.
   */
  disabled: boolean
  onPress: () => void
}

/**
 * The colour goes to both icon and caption. `aria-label` gives screen readers the full name in
 * place of the caption, and the button is dimmed while pressed as well as while disabled.
 */
function CaptionedAction(props: CaptionedActionProps) {
  const { Icon, label, name, color = colors.textSecondary, disabled, onPress } = props
  return (
    <Pressable
      role="button"
      aria-label={name}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.action, (pressed || disabled) && styles.dimmed]}
    >
      <Icon size={18} color={color} />
      <Label style={[styles.caption, { color }]}>{label}</Label>
    </Pressable>
  )
}

/**
 * The action's minimum of 62 by 48 gives the 18-point icon a larger area to touch and keeps
 * buttons with short captions equally wide.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md, marginHorizontal: spacing.lg, marginBottom: spacing.md },
  actions: { justifyContent: 'flex-end', gap: spacing.sm },
  action: {
    minWidth: 62,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  dimmed: { opacity: 0.5 },
  caption: { fontSize: 11 },
})
