/*
 * Chooses one of three endings for an offer: a note to its owner, a disabled button with the
 * reason, or a button that opens a new order with the ad's id.
 */
import { router } from 'expo-router'
import { readText } from '#/core/answers/readAnswer'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { Button } from '#/core/ui/Button'
import { Card } from '#/core/ui/layout'
import { Body } from '#/core/ui/text'
import type { AdDetail } from './adDetail'

/** Leads to the order, or says why there can be none. */
export function TakeOffer({ ad }: { ad: AdDetail }) {
  const { t } = useTranslation()
  const userId = useSession(({ user }) => readText(user?.id))
  const { id, ownerId, coin, isForBuyers, isOnline, surplus } = ad
  // Ownership is checked first, so owners read that the ad is theirs even when it is offline or
  // sold out.
  if (userId !== '' && userId === ownerId)
    return (
      <Card>
        <Body>{t('p2p.adDetail.ownAd')}</Body>
      </Card>
    )
  // An ad that is both offline and sold out reads as offline.
  if (!isOnline || !surplus.gt(0))
    return <Button disabled title={isOnline ? t('p2p.adDetail.soldOut') : t('p2p.adDetail.offline')} />
  return (
    <Button
      variant={isForBuyers ? 'primary' : 'danger'}
      title={t(isForBuyers ? 'p2p.adDetail.buyCoin' : 'p2p.adDetail.sellCoin', { coin })}
      onPress={() => router.push(`/p2p/order/new?adId=${id}`)}
    />
  )
}
