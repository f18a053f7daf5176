/*
 * Offers a button for each outside provider that the exchange's settings switch on, and completes
 * sign-ins that come back as a link. Both ways run through `start`, which hands `signIn` a task
 * that yields a token, or nothing after a failure. A press goes through the browser with
 * `webBridgeLogin`; a link in the `returned` parameter goes straight to `finishLogin` when the
 * screen mounts, with the proof kept from before.
 */
import { useQuery } from '@tanstack/react-query'
import { router, useLocalSearchParams } from 'expo-router'
import { useEffect, useEffectEvent, useState } from 'react'
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native'
import { getToken } from '#/core/api/token'
import { readProof } from '#/core/session/signInProof'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Divider, Row } from '#/core/ui/layout'
import { ErrorBox } from '#/core/ui/states'
import { Label } from '#/core/ui/text'
import { useSignIn } from '#/features/sign-in/useSignIn'
import { ProviderGlyph } from './ProviderGlyph'
import { appleSupported, finishLogin, socialConfigQuery, webBridgeLogin, type Provider } from './social'

const PROVIDERS: Provider[] = ['google', 'apple', 'metamask', 'telegram']

/** The outside providers that can sign somebody in; nothing while the exchange offers none. */
export function SocialLoginRow() {
  const { t } = useTranslation()
  const { busy, signIn } = useSignIn()
  const config = useQuery(socialConfigQuery).data
  // Only a real `true` switches a provider on, so the row stays empty while the settings are
  // loading. The order is that of `PROVIDERS`, whatever the exchange sends.
  const providers = PROVIDERS.filter(
    (provider) => config?.[provider] === true && (provider !== 'apple' || appleSupported()),
  )
  const [chosen, setChosen] = useState<Provider>()
  const [error, setError] = useState('')

  // The task never rejects: a failure becomes text in the error box and an `undefined` token.
  const start = (ask: () => Promise<{ token: string }>) =>
    signIn(async () => {
      setError('')
      try {
        return (await ask()).token
      } catch (failure) {
        const message = (failure as Error).message
        // Turning back is no error: "Login cancelled" from `webBridgeLogin` matches and shows
        // nothing. A failure without a message gets the general text.
        if (!/cancel|dismiss/i.test(message)) setError(message || t('auth.social.errors.providerFailed'))
        return undefined
      }
    })
  const onProviderPress = (provider: Provider) => {
    setChosen(provider)
    start(() => webBridgeLogin(provider))
  }

  // A link doesn't tell with which of them it signs in.
  const isChosen = (provider: Provider) => chosen === undefined || provider === chosen

  const { returned } = useLocalSearchParams()
  const finish = useEffectEvent(() => {
    // A parameter may be missing, or be a list when the address repeats it; only a single text is
    // taken as the link.
    if (typeof returned !== 'string') return
    const proof = readProof()
    if (proof) start(() => finishLogin(returned, proof))
    // The same link has come before, and a session has begun just now.
    else if (getToken()) router.push('/')
  })
  // The browser's page was finished after its user had come back another way.
  useEffect(() => finish(), [])

  // A link can fail while no provider is on offer, so the error needs a place even without
  // buttons.
  if (providers.length === 0) return <ErrorBox text={error} />
  return (
    <View style={styles.social}>
      <ErrorBox text={error} />
      <Row style={styles.heading}>
        <Divider style={styles.line} />
        <Label style={styles.or}>{t('auth.social.orContinueWith')}</Label>
        <Divider style={styles.line} />
      </Row>
      <Row style={styles.providers}>
        {providers.map((provider) => (
          <ProviderButton
            key={provider}
            provider={provider}
            disabled={busy}
            loading={busy && isChosen(provider)}
            dimmed={busy && !isChosen(provider)}
            onPress={() => onProviderPress(provider)}
          />
        ))}
      </Row>
    </View>
  )
}

/**
 * While a sign-in with Google runs, its button is `loading` and shows a spinner, and the others
 * are `dimmed`; all are `disabled`. If a link started it and nothing was chosen, each button
 * spins.
 */
interface ProviderButtonProps {
  provider: Provider
  disabled?: boolean
  loading?: boolean
  dimmed?: boolean
  onPress: () => void
}

export function ProviderButton({ provider, disabled, loading, dimmed, onPress }: ProviderButtonProps) {
  const { t } = useTranslation()
  return (
    <Pressable
      role="button"
      aria-label={t(`auth.social.continueWith.${provider}`, `Continue with ${provider}`)}
      aria-busy={loading}
      disabled={disabled}
      onPress={onPress}
      style={dimmed ? [styles.provider, styles.dimmed] : fades(styles.provider)}
    >
      {loading ? (
        <ActivityIndicator aria-hidden color={colors.textSecondary} />
      ) : (
        <ProviderGlyph provider={provider} size={20} />
      )}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  social: { gap: spacing.lg },
  heading: { gap: spacing.md },
  line: { flex: 1, alignSelf: 'center' },
  or: { color: colors.textMuted, fontSize: 11, letterSpacing: 0.8 },
  providers: { flexWrap: 'wrap', justifyContent: 'center', gap: spacing.lg },
  provider: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.card,
    borderRadius: radius.full,
    borderWidth: 1,
    borderColor: colors.border,
  },
  dimmed: { opacity: 0.5 },
})
