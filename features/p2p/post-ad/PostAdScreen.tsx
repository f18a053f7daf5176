/*
 * Decides what somebody sees who wants to post or edit an ad. Control passes the gates for
 * suspension and sign-in first, then the merchant check, and then goes to an empty form or to one
 * filled from the ad named in the URL. Whoever is no merchant gets a way to apply instead of the
 * form.
 */
import { useQuery } from '@tanstack/react-query'
import { router, useLocalSearchParams } from 'expo-router'
import { useId, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { readText } from '#/core/answers/readAnswer'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { SuspendedSectionGate } from '#/core/gates/suspended'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { LoadFailed } from '#/core/ui/states'
import { Body, Title } from '#/core/ui/text'
import { adQuery, ONE_AD } from '#/features/p2p/market/adRecord'
import { merchantInfoQuery } from '#/features/p2p/merchant/merchantInfo'
import { PostAdForm } from './PostAdForm'
import { draftOfAd, NEW_AD } from './postAdRules'

export function PostAdScreen() {
  const { t } = useTranslation()
  const { id } = useLocalSearchParams<{ id?: string | string[] }>()
  // A parameter that is repeated in the URL arrives as an array. That case and an empty id both
  // count as no id, which opens the form for a new ad.
  const adId = typeof id === 'string' && id !== '' ? id : undefined
  const title = t(adId ? 'p2p.postAd.editTitle' : 'p2p.postAd.title')
  return (
    <SuspendedSectionGate>
      <SignedOutGate variant="p2p" headerTitle={title} title={t('p2p.postAd.loginTitle')}>
        <PostAdScreenInner title={title} adId={adId} />
      </SignedOutGate>
    </SuspendedSectionGate>
  )
}

function PostAdScreenInner({ title, adId }: { title: string; adId: string | undefined }) {
  const query = useAccountQuery(merchantInfoQuery)
  const info = query.data
  if (info?.isMerchant) {
    const form = { title, needsIdentity: info.needsIdentity }
    // The key mounts the editor anew for another ad. Without it, the state of the form for the
    // first ad could stay under the id of the second.
    return adId ? <EditAd key={adId} {...form} adId={adId} /> : <PostAdForm {...form} start={NEW_AD} />
  }
  // Without `info` the query view stands in for loading and failure, so the request to become a
  // merchant appears only after an answer has said so.
  return <Page>{info ? <MerchantNeeded /> : <QueryView query={query} />}</Page>
}

interface EditAdProps {
  title: string
  adId: string
  needsIdentity: boolean
}

/** The form begins with the ad as it is now: with an older copy, a new remark would bring back an old price. */
function EditAd({ adId, ...form }: EditAdProps) {
  const { t } = useTranslation()
  // Unique to this mounted editor. As part of the query key it keeps the cache from handing over a
  // copy that another screen loaded earlier.
  const opened = useId()
  // The key, placed after the spread, replaces the one from `adQuery` but still begins with ONE_AD
  // and the id, so an invalidation by that prefix reaches it. `gcTime: 0` drops the copy once the
  // editor is gone, and `staleTime: Infinity` keeps it from being loaded again merely because of
  // its age.
  const query = useQuery({
    ...adQuery(adId),
    queryKey: [...ONE_AD, adId, opened],
    gcTime: 0,
    staleTime: Infinity,
  })
  const ad = query.data
  // The URL may hold the ad's `publicId`.
  if (ad) return <PostAdForm {...form} adId={readText(ad.id) || adId} start={draftOfAd(ad)} />
  // Null is an answer that holds no ad, and undefined means that there is no answer yet or that
  // loading failed. The first gets its own text with a retry, the second is left to the query
  // view.
  return (
    <Page>
      {ad === null ? (
        <LoadFailed
          text={t('p2p.adDetail.notFound')}
          retrying={query.isFetching}
          onRetry={() => void query.refetch()}
        />
      ) : (
        <QueryView query={query} />
      )}
    </Page>
  )
}

const Page = ({ children }: { children: ReactNode }) => (
  <Screen edges={['bottom']} style={styles.page}>
    {children}
  </Screen>
)

function MerchantNeeded() {
  const { t } = useTranslation()
  return (
    <View style={styles.needed}>
      <Title style={styles.centred}>{t('p2p.postAd.merchantRequired')}</Title>
      <Body style={[styles.centred, styles.hint]}>{t('p2p.postAd.merchantRequiredHint')}</Body>
      <Button title={t('p2p.postAd.applyMerchant')} onPress={() => router.push('/p2p/merchant/apply')} />
    </View>
  )
}

const styles = StyleSheet.create({
  page: { padding: spacing.lg },
  needed: { flex: 1, justifyContent: 'center', gap: spacing.lg, padding: spacing.lg },
  centred: { textAlign: 'center' },
  hint: { color: colors.textSecondary, lineHeight: 20 },
})
