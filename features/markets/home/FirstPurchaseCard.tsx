import { router } from 'expo-router'
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useTotalBalance, type Tickers } from '#/core/balances/balances'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Disc, Row } from '#/core/ui/layout'
import { Body, Label, Text, Title } from '#/core/ui/text'

/** The card needs no prices: it only asks whether the user holds anything. */
const noPrices: Tickers = new Map()

/** A card that came later would push the page down under the finger: it waits for the next look at Home. */
const COMES_WITHIN_MS = 1000

export function FirstPurchaseCard() {
  const { t } = useTranslation()
  const { known, funded, approx } = useTotalBalance(noPrices)
  // `approx`: a user whose wallets could not all be read may well hold something.
  const isDue = known && !funded && !approx
  const [isShown, setIsShown] = useState(false)
  const [isLate, setIsLate] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsLate(true), COMES_WITHIN_MS)
    return () => {
      clearTimeout(timer)
      setIsLate(false)
    }
  }, [])
  if (isShown !== isDue && !(isDue && isLate)) setIsShown(isDue)
  if (!isShown) return null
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
