/*
 * Offers a user without holdings three numbered steps and a button to the fiat deposit page.
 * Whether it shows depends on useTotalBalance alone, so a caller can place it without checking the
 * balance first.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { useTotalBalance, type Tickers } from '#/core/balances/balances'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Disc, Row } from '#/core/ui/layout'
import { Body, Label, Text, Title } from '#/core/ui/text'

/** The card needs no prices: it only asks whether the user holds anything. */
const noPrices: Tickers = new Map()

export function FirstPurchaseCard() {
  const { t } = useTranslation()
  // The empty map is made once outside the component, so the hook gets the same object on every
  // render rather than a new one.
  const { funded, unread } = useTotalBalance(noPrices)
  // A user whose wallets have not all been read may well hold something.
  if (funded || unread.length > 0) return null
  // Plain text without progress or links, unlike the steps of ActivationCard. The translated texts
  // double as React keys, so they must differ.
  const steps = [t('account.kyc.verifyTitle'), t('home.firstPurchase.fund'), t('home.firstPurchase.trade')]
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Title>{t('home.firstPurchase.title')}</Title>
        <Label>{t('home.firstPurchase.body')}</Label>
      </View>
      {steps.map((step, index) => (
        <Row key={step} style={styles.step}>
          <Disc size={22}>
            <Text fixed style={styles.number}>
              {index + 1}
            </Text>
          </Disc>
          <Body>{step}</Body>
        </Row>
      ))}
      <Button title={t('home.firstPurchase.buy')} onPress={() => router.push('/fiat-deposit')} />
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md, borderWidth: 1, borderColor: colors.green },
  head: { gap: spacing.xs },
  step: { gap: spacing.md },
  number: { color: colors.green, fontFamily: type.sansBold, fontSize: 12 },
})
