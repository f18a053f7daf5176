/*
 * Shows how far the user's verification has come and offers the step that is possible next. The
 * state is put together from the details query and the user record of the session, and everything
 * below follows from it. An open or rejected application gets the identity form; a verified user
 * gets the level 3 upload or a note that it is under review. After a level 3 submission both
 * sources are read again, so the screen moves on by what the exchange reports.
 */
import { useQuery } from '@tanstack/react-query'
import { useEffect } from 'react'
import { StyleSheet, View } from 'react-native'
import { IconShield } from '#/core/icons/icons'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { Loading } from '#/core/ui/states'
import { Body, Title } from '#/core/ui/text'
import { AccountPage } from '#/features/account/AccountPage'
import { IN_REVIEW, OPEN, REJECTED, VERIFIED } from '#/features/account/kycState'
import { IdentityForm } from './IdentityForm'
import { kycDetailQuery } from './identityQueries'
import { auditStatusOf } from './identityRules'
import { KycL3UploadCard } from './KycL3UploadCard'
import { KycLevelLadder } from './KycLevelLadder'
import { StatusBanner } from './StatusBanner'

export function KycScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage title={t('auth.kyc.mobileTitle')} signedOut={t('account.kyc.loginTitle')}>
      <Verification />
    </AccountPage>
  )
}

/** Always shows the state that the exchange reports, also after something was submitted. */
function Verification() {
  const { t } = useTranslation()
  const { user, refreshUser } = useSession()
  const { data: detail, errorUpdateCount, refetch } = useQuery(kycDetailQuery)
  // Reads both sources, because the status is derived from the two together; with one left out,
  // the screen and the profile could disagree.
  const readAgain = async () => {
    await refreshUser()
    await refetch()
  }
  // `detail` is another object only when something in it has changed: staff may have decided since the user record was
  // read, and the profile must not go on saying otherwise.
  useEffect(() => {
    // Also runs when the details arrive for the first time. Without details there is nothing to
    // compare, so the user record is left alone.
    if (detail) void refreshUser()
  }, [detail, refreshUser])
  // After a failed read the form stays, with what was typed, while the details are read again.
  if (!detail && errorUpdateCount === 0)
    return (
      <>
        <Loading />
        <Reason />
      </>
    )

  // The details can be missing after a failed read, which is why the user record is passed as
  // well.
  const auditStatus = auditStatusOf(detail, user)
  // Undefined without details, so neither the note nor the upload card for level 3 appears then.
  const l3AuditStatus = detail?.l3AuditStatus
  // Level 3 waits for this: even if its own state is open, nothing about it is shown below the
  // ladder before the first check has passed.
  const isVerified = auditStatus === VERIFIED
  return (
    <>
      <StatusBanner status={auditStatus} detail={detail} />
      <KycLevelLadder auditStatus={auditStatus} l3AuditStatus={l3AuditStatus} />
      {isVerified && l3AuditStatus === IN_REVIEW && (
        <Card>
          <Body style={styles.review}>{t('auth.kyc.level3UnderReview')}</Body>
        </Card>
      )}
      {isVerified && detail && (l3AuditStatus === OPEN || l3AuditStatus === REJECTED) && (
        <KycL3UploadCard
          rejected={l3AuditStatus === REJECTED}
          rejectReason={detail.l3RejectReason}
          onSubmitted={readAgain}
        />
      )}
      <Reason />
      {(auditStatus === OPEN || auditStatus === REJECTED) && (
        <IdentityForm detail={detail} rejected={auditStatus === REJECTED} readAgain={readAgain} />
      )}
    </>
  )
}

/**
 * Shown while loading, too, so the user has something to read before the state is known.
 */
function Reason() {
  const { t } = useTranslation()
  return (
    <Card style={styles.reason}>
      <IconShield size={22} color={colors.green} />
      <View style={styles.words}>
        <Title>{t('auth.kyc.whyTitle')}</Title>
        <Body style={styles.text}>{t('account.kyc.whyBody')}</Body>
      </View>
    </Card>
  )
}

const styles = StyleSheet.create({
  review: { color: colors.gold, fontFamily: type.sansBold },
  reason: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  words: { flex: 1, minWidth: 0, gap: 4 },
  text: { color: colors.textSecondary, fontSize: 13, lineHeight: 19 },
})
