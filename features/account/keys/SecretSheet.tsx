/*
 * Shows a newly created API key and its secret in a bottom sheet, each in a box that copies it
 * when pressed. The sheet is open as long as the caller passes a created key. Closing it and
 * pressing the last button both call onSaved, upon which the caller has to clear the key for the
 * sheet to go. The content is mounted only while there is a key, so its state starts afresh with
 * the next one.
 */
import { useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { GoldNote } from '#/core/ui/states'
import { Label, Text } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { useCopied } from '#/core/ui/useCopied'
import type { CreatedApiKey } from './apiKeyQueries'

interface SecretSheetProps {
  created: CreatedApiKey | undefined
  /**
   * Also runs when the sheet is closed in another way than by the button, so it is no proof that
   * the secret was copied.
   */
  onSaved: () => void
}

/** Shows the secret of a new key, this once. */
export function SecretSheet({ created, onSaved }: SecretSheetProps) {
  const { t } = useTranslation()
  return (
    <BottomSheet
      firm
      visible={created !== undefined}
      onClose={onSaved}
      title={t('account.apiKeys.createdModalTitle')}
    >
      {created && <Secret created={created} onSaved={onSaved} />}
    </BottomSheet>
  )
}

function Secret({ created, onSaved }: { created: CreatedApiKey; onSaved: () => void }) {
  const { t } = useTranslation()
  // Hiding changes the display only: a press on the box still copies the real secret. The mask has
  // 40 dots whatever the length of the secret.
  const [shown, setShown] = useState(true)
  const { copied, copy } = useCopied(1500)
  // One copied flag serves both boxes, so this field tells which of them may show it.
  const [copiedField, setCopiedField] = useState<keyof CreatedApiKey>()
  // Gives a box its mark and its press handler. When the secret is copied right after the key,
  // copiedField moves on to 'apiSecret', and the first box drops its mark at once though copied
  // may still be true.
  const box = (field: keyof CreatedApiKey) => ({
    copied: copied && copiedField === field,
    onPress: () => {
      setCopiedField(field)
      // Reads from created, not from the text on show, which may be dots. Only the secret is
      // marked as sensitive, since the other field is the public half.
      copy(created[field], { sensitive: field === 'apiSecret' })
    },
  })
  return (
    <View style={styles.content}>
      <GoldNote
        title={`⚠ ${t('account.apiKeys.saveSecretNow')}`}
        text={t('account.apiKeys.saveSecretDesc')}
      />
      <View style={styles.field}>
        <Label>{t('account.apiKeys.apiKeyLabel')}</Label>
        <CopyBox name={t('account.apiKeys.apiKeyLabel')} text={created.apiKey} {...box('apiKey')} />
      </View>
      <View style={styles.field}>
        <Row between>
          <Label>{t('account.apiKeys.apiSecretLabel')}</Label>
          <TextLink
            role="button"
            title={t(shown ? 'account.apiKeys.hide' : 'account.apiKeys.show')}
            onPress={() => setShown(!shown)}
          />
        </Row>
        <CopyBox
          gold
          name={t('account.apiKeys.apiSecretLabel')}
          text={shown ? created.apiSecret : '•'.repeat(40)}
          {...box('apiSecret')}
        />
      </View>
      <Button title={t('account.apiKeys.savedSecret')} onPress={onSaved} />
    </View>
  )
}

interface CopyBoxProps {
  /**
   * Goes into the label for screen readers in place of the value, so the secret itself is not part
   * of that label.
   */
  name: string
  /**
   * What the box displays, which need not be what a press copies.
   */
  text: string
  copied: boolean
  gold?: boolean
  onPress: () => void
}

function CopyBox({ name, text, copied, gold = false, onPress }: CopyBoxProps) {
  const { t } = useTranslation()
  return (
    <Pressable
      role="button"
      aria-label={`${t('common.copy')}: ${name}`}
      onPress={onPress}
      style={fades([styles.box, gold && styles.gold])}
    >
      <Text style={styles.value}>{text}</Text>
      <Text style={[styles.copy, copied && styles.copied]}>
        {t(copied ? 'common.copied' : 'common.copy')}
      </Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  content: { gap: spacing.lg },
  field: { gap: spacing.sm },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  gold: { borderColor: colors.gold },
  value: { ...font.mono, flex: 1, minWidth: 0, color: colors.text, fontSize: 14, lineHeight: 20 },
  // Wide enough for "Copied", so that the text beside it doesn't wrap anew.
  copy: { minWidth: 52, color: colors.text, fontFamily: type.sansBold, fontSize: 13, textAlign: 'right' },
  copied: { color: colors.green },
})
