/*
 * A showcase page for developers that draws the app's shared interface pieces with fixed sample
 * content. Colour swatches, text styles and a label-value table are built right here, while the
 * parts that hold state or open something sit in the sibling Kit components placed below them. The
 * screen keeps no state and loads nothing, so what appears depends only on the theme and the
 * literals in the markup. Each block in this file is wrapped in Section, which supplies its
 * heading.
 */
import { Stack } from 'expo-router'
import { ScrollView, StyleSheet, View } from 'react-native'
import { colors, palettes, spacing } from '#/core/theme/theme'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card, Divider, Row } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { renderTagged } from '#/core/ui/renderTagged'
import { Body, InfoDot, Label, Num, Pill, Title } from '#/core/ui/text'
import { KitControls } from './KitControls'
import { KitConversation } from './KitConversation'
import { KitParts } from './KitParts'
import { KitPictures } from './KitPictures'
import { KitStates } from './KitStates'
import { Section } from './Section'

/**
 * Swatch names come from the keys of palettes.dark, but the fill is read from colors under the
 * same name, so a key that exists only in the palette would give a swatch without a fill. The cast
 * is needed because Object.keys is typed as plain strings, which can't index colors.
 */
export function KitScreen() {
  return (
    <ScrollView contentContainerStyle={styles.page} refreshControl={usePullToRefresh([])}>
      <Stack.Screen options={{ title: 'Kit' }} />
      <Section name="Colours">
        <View style={styles.swatches}>
          {(Object.keys(palettes.dark) as (keyof typeof colors)[]).map((name) => (
            <View key={name} style={styles.swatch}>
              <View style={[styles.color, { backgroundColor: colors[name] }]} />
              <Label numberOfLines={1}>{name}</Label>
            </View>
          ))}
        </View>
      </Section>
      <Section name="Texts">
        <Card style={styles.stack}>
          <Row between>
            <Title>Available balance</Title>
            <InfoDot label="Available balance" onPress={() => {}} />
          </Row>
          <Label>Label: what a figure means</Label>
          <Body>
            Body: your funds stay yours. {renderTagged('Code sent to <b>ann@example.com</b>', styles.strong)}
          </Body>
          <Divider />
          <Row between>
            <Num size={22}>12,345.67</Num>
            <Num tone="up">+2.41%</Num>
            <Num tone="down">-1.08%</Num>
            <Num tone="muted" weight="500">
              0.00%
            </Num>
          </Row>
          <Row style={styles.wrap}>
            <Pill text="Filled" tone="up" />
            <Pill text="Cancelled" tone="down" />
            <Pill text="VIP 3" tone="gold" />
            <Pill text="Limit" />
          </Row>
        </Card>
        <Card>
          <LabelValueTable
            rows={[
              { label: 'Order value', value: '1,204.50 USDT' },
              { label: 'Trading fee', value: '1.20 USDT' },
              { label: 'Unrealised profit', value: '+84.12 USDT', tone: 'up' },
              {
                label: 'Deposit address of the network that you chose',
                value: 'bc1qxy2kgdygjrsqtzq2n0yrf2493p83kkfjhx0wlh',
              },
            ]}
          />
        </Card>
      </Section>
      <KitControls />
      <KitStates />
      <KitParts />
      <KitConversation />
      <KitPictures />
    </ScrollView>
  )
}

/**
 * The fixed swatch width keeps the grid even however long a colour name is, as the name is held to
 * one line. The extra bottom padding overrides the general page padding there, leaving room below
 * the last section.
 */
const styles = StyleSheet.create({
  page: { padding: spacing.lg, gap: spacing.xxl, paddingBottom: 80 },
  stack: { gap: spacing.md },
  strong: { fontWeight: '700' },
  wrap: { flexWrap: 'wrap', gap: spacing.sm },
  swatches: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  swatch: { width: 70, gap: 4 },
  color: { height: 32, borderRadius: 6, borderWidth: 1, borderColor: colors.border },
})
