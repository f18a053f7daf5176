/*
 * Shows the verification level as a title, a line of text and a segment bar, with a button to the
 * verification screen. The wording comes from `kycCard`, while the bar is computed here from the
 * level.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label } from '#/core/ui/text'
import type { KycState } from '#/features/account/kycState'
import { SegmentBar } from '#/features/sign-in/SegmentBar'
import { kycCard } from './profileRules'

/** How far the identity is verified, and the way to the next level. */
export function KycCard({ kyc }: { kyc: KycState }) {
  const { t } = useTranslation()
  const { title, line, button, done } = kycCard(kyc)
  // Level 0 fills 1 of the 4 segments and level 3 fills all 4, so the bar is never empty from
  // level 0 on. `done` changes only the look of the button; it leads to the same screen either
  // way.
  return (
    <Card style={styles.card}>
      <Row style={styles.top}>
        <View style={styles.words}>
          <Body style={styles.title}>{t(title.key, { level: title.level })}</Body>
          <Label>{t(line)}</Label>
        </View>
        <Button
          size="sm"
          variant={done ? 'outline' : 'primary'}
          title={t(button)}
          onPress={() => router.push('/profile/kyc')}
        />
      </Row>
      {/* One segment for each level from 0 on. */}
      <SegmentBar count={4} filled={kyc.level + 1} color={colors.green} />
    </Card>
  )
}

/**
 * `minWidth: 0` lets the text column shrink and wrap, so long translations do not push the button
 * out of the row.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  top: { gap: spacing.md },
  words: { flex: 1, minWidth: 0, gap: 4 },
  title: { fontFamily: type.sansBold },
})
