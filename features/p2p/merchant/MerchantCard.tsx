/*
 * Draws a summary card from a MerchantInfo passed in by the caller, without loading anything or
 * keeping state. The head shows picture, name and pills, a row of three figures follows, and the
 * held bond closes the card if there is one.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import { TraderAvatar } from '#/core/ui/TraderAvatar'
import type { MerchantInfo } from './merchantInfo'
import { pictureAddress } from './pictureAddress'

/** The user's merchant profile in short. */
export function MerchantCard({ info }: { info: MerchantInfo }) {
  const { t } = useTranslation()
  // The default of 0 covers info without a bond, so the comparison further down works on a number
  // and the bond line is left out for both a missing and a zero bond.
  const { merchantName, avatar, status, bond = 0 } = info
  // The completion rate is already a percentage and is only rounded: 97.6 becomes 98%. The labels
  // double as React keys below, so they must differ from one another.
  const figures = [
    { label: t('p2p.adDetail.trades'), value: String(info.totalTrades) },
    { label: t('p2p.adDetail.completion'), value: `${Math.round(info.completionRate)}%` },
    {
      label: t('p2p.orderNew.avgReleaseShort'),
      value: t('common.duration.minutes', { minutes: info.avgReleaseTime }),
    },
  ]
  // A name of nothing but spaces trims to an empty text, and the avatar then gets M as its
  // nickname. A status of 0 adds the pending pill beside the first one.
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <TraderAvatar address={pictureAddress(avatar)} nickname={merchantName.trim() || 'M'} size={48} />
        <View style={styles.who}>
          <Body numberOfLines={1} style={styles.name}>
            {merchantName}
          </Body>
          <Row style={styles.pills}>
            <Pill text={t('p2p.merchant.apply.verified')} tone="up" />
            {status === 0 && <Pill text={t('p2p.appeals.status.pending')} tone="gold" />}
          </Row>
        </View>
      </Row>
      <Divider />
      <Row style={styles.figures}>
        {figures.map(({ label, value }) => (
          <View key={label} style={styles.figure}>
            <Num size={17} weight="700">
              {value}
            </Num>
            <Label>{label}</Label>
          </View>
        ))}
      </Row>
      {bond > 0 && (
        <Label>
          {t('p2p.merchant.apply.bondHeld')}: {fmtAmount(bond, 2)} USDT
        </Label>
      )}
    </Card>
  )
}

/**
 * The minWidth of 0 together with flex lets the name column shrink beside the avatar, so a long
 * name is cut to its single line instead of widening the row.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  head: { gap: spacing.md },
  who: { flex: 1, minWidth: 0, gap: 6 },
  name: { fontFamily: type.sansBold, fontSize: 16 },
  pills: { flexWrap: 'wrap', gap: spacing.sm },
  figures: { alignItems: 'flex-start' },
  figure: { flex: 1, alignItems: 'center', gap: 2 },
})
