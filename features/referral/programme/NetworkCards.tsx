/*
 * Draws the user's referral network twice from one query result: as a tree from the user
 * downwards, and as a list with members, payouts and earnings. Both go through the depths in the
 * order given, which readNetwork builds from 1 upwards without gaps. Both also rely on each depth
 * occurring once, since it serves as the key.
 */
import { StyleSheet, View } from 'react-native'
import { fmtUsd } from '#/core/format/numbers'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Card, Disc, Row } from '#/core/ui/layout'
import { Body, Label, Num, Pill, Title } from '#/core/ui/text'
import { networkQuery } from '#/features/referral/referralQueries'
import type { ReferralNetworkDepth } from '#/features/referral/referralRecords'
import { isNetworkEmpty } from '#/features/referral/referralRules'

/** Friends, their friends, and so on; nothing as long as there are none. */
export function NetworkCards() {
  // The emptiness test gets a list in either case, so loading and failure have no display of their
  // own here.
  const network = useAccountQuery(networkQuery).data ?? []
  if (isNetworkEmpty(network)) return null
  return (
    <>
      <Tree network={network} />
      <ByTier network={network} />
    </>
  )
}

interface NetworkProps {
  /**
   * Has an entry for each depth up to the limit, even one without members. With three depths and
   * members only at the first, both cards still draw three, two of them with zeros.
   */
  network: ReferralNetworkDepth[]
}

/**
 * A single chain, not a branching tree: everybody at one depth shares a node, and a stem ties it
 * to the node above. The user's own node is drawn apart from the data, which starts at depth 1.
 */
function Tree({ network }: NetworkProps) {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <Title style={styles.title}>{t('referral.tree.title')}</Title>
      <View style={styles.tree}>
        <View style={[styles.node, styles.root]}>
          <Num tone="up">{t('social.copyTrading.discover.youBadge')}</Num>
        </View>
        {network.map(({ depth, memberCount, totalEarned }) => (
          <View key={depth} style={styles.level}>
            <View style={styles.stem} />
            <View style={styles.node}>
              <Row style={styles.name}>
                <Disc size={8} color={colors.green} />
                <Body style={styles.bold}>
                  {t('social.referral.tiers.tierLabel', { depth })} ·{' '}
                  {depth === 1 ? t('social.referral.tiers.direct') : t('social.referral.tiers.indirect')}
                </Body>
              </Row>
              <Label style={styles.centred}>
                {t('referral.tree.members', { count: memberCount, amount: fmtUsd(totalEarned) })}
              </Label>
            </View>
          </View>
        ))}
      </View>
    </Card>
  )
}

function ByTier({ network }: NetworkProps) {
  const { t } = useTranslation()
  // Finer than the tree, which calls everything beyond depth 1 indirect: here depth 1 is direct,
  // depth 2 indirect, and depth 4 reads as 3 hops.
  const distance = (depth: number) =>
    depth === 1
      ? t('social.referral.tiers.direct')
      : depth === 2
        ? t('social.referral.tiers.indirect')
        : t('social.referral.tiers.hops', { hops: depth - 1 })
  return (
    <Card>
      <Title style={[styles.title, styles.above]}>{t('social.referral.tiers.networkTitle')}</Title>
      {network.map(({ depth, memberCount, eventCount, totalEarned }) => (
        <View key={depth} style={styles.line}>
          <Row between>
            <Row style={styles.name}>
              <Body style={styles.bold}>{t('social.referral.tiers.tierLabel', { depth })}</Body>
              <Pill text={distance(depth)} style={styles.pill} />
            </Row>
            <Num tone="up">{fmtUsd(totalEarned)}</Num>
          </Row>
          <Row between>
            <Label>{t('referral.tiers.members', { count: memberCount })}</Label>
            <Label>{t('social.referral.tiers.payouts', { count: eventCount })}</Label>
          </Row>
        </View>
      ))}
    </Card>
  )
}

/**
 * The stem is drawn as a thin box, centred by `level`. `tree` and `level` have no gap, since a gap
 * would part the stem from the nodes that it joins.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  title: { fontSize: 15 },
  above: { paddingBottom: spacing.sm },
  tree: { alignItems: 'center' },
  level: { alignItems: 'center' },
  stem: { width: 1, height: 14, backgroundColor: colors.green },
  node: {
    alignItems: 'center',
    gap: 2,
    paddingVertical: spacing.sm,
    paddingHorizontal: spacing.lg,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  root: { borderColor: colors.green, backgroundColor: colors.greenMuted },
  name: { gap: 6 },
  bold: { fontFamily: type.sansBold },
  centred: { textAlign: 'center' },
  line: {
    gap: 4,
    paddingVertical: spacing.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  pill: { alignSelf: 'center' },
})
