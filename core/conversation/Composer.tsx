/*
 * Draws the row in which a message is typed, given a file and sent, or a notice once the
 * conversation is closed. It keeps no state: text, progress and problems come in through
 * `composer`, and typing and sending go back out through its functions. The file is the caller's
 * concern, which passes in the paperclip's action and the finished chip.
 */
import type { ReactNode } from 'react'
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native'
import { IconPaperclip } from '#/core/icons/icons'
import { Input } from '#/core/inputs/Input'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { fades } from '#/core/ui/fades'
import { ErrorBox } from '#/core/ui/states'
import { Body } from '#/core/ui/text'
import type { ComposerState } from './useComposer'

interface ComposerProps {
  /**
   * The chosen file and the function that attaches it are left out, so a caller has to wire them
   * up through `attach` and `attached`.
   */
  composer: Omit<ComposerState, 'file' | 'attach'>
  placeholder: string
  /** Opens the choice of a file; without it there is no paperclip. */
  attach?: { label: string; onPress: () => void }
  /** The chosen file, as an `AttachmentChip`. */
  attached?: ReactNode
  /** Shown instead of the field when the conversation is closed. */
  closed?: string | undefined
  /** Long answers: the field grows, and Return begins a new line. */
  multiline?: boolean
  onFocus?: () => void
}

/** Where the user writes into a conversation; `useComposer` holds what is typed. */
export function Composer(props: ComposerProps) {
  const { composer, placeholder, attach, attached, closed, multiline = false, onFocus } = props
  // Has to stay above the early return: a conversation can close while it is on screen, and React
  // needs the same hooks in each render.
  const { t } = useTranslation()
  // Compared with undefined, so an empty text closes the conversation, too.
  if (closed !== undefined)
    return (
      <>
        {/* What was being written when the conversation closed can still be copied. */}
        {composer.typed !== '' && <Body selectable>{composer.typed}</Body>}
        <Body style={styles.closed}>{closed}</Body>
      </>
    )
  // `canSend` governs only the button; Return in the single-line field goes straight to
  // `composer.submit`. While a file uploads, the placeholder says so, but the field's label for
  // screen readers stays the same.
  return (
    <View style={styles.composer}>
      <ErrorBox text={composer.problem} />
      {attached}
      <View style={styles.row}>
        {attach && (
          <Paperclip
            label={attach.label}
            busy={composer.attaching}
            disabled={composer.busy}
            onPress={attach.onPress}
          />
        )}
        <View style={styles.field}>
          <Input
            aria-label={placeholder}
            placeholder={composer.attaching ? t('p2p.orderDetail.uploading') : placeholder}
            value={composer.typed}
            onChangeText={composer.type}
            autoCapitalize="sentences"
            onFocus={onFocus}
            {...(multiline
              ? { multiline, style: styles.tall }
              : { returnKeyType: 'send', submitBehavior: 'submit', onSubmitEditing: composer.submit })}
          />
        </View>
        <Button
          title={t('p2p.orderDetail.send')}
          loading={composer.busy}
          disabled={!composer.canSend}
          onPress={composer.submit}
          style={styles.send}
        />
      </View>
    </View>
  )
}

interface PaperclipProps {
  label: string
  busy: boolean
  disabled: boolean
  onPress: () => void
}

function Paperclip({ label, busy, disabled, onPress }: PaperclipProps) {
  // Either one blocks the press and fades the button, but only `busy` shows the spinner.
  // `Composer` sets `busy` during an upload and `disabled` while a message is being sent.
  const off = busy || disabled
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={busy}
      disabled={off}
      onPress={onPress}
      style={fades([styles.paperclip, off && styles.off])}
    >
      {busy ? (
        <ActivityIndicator aria-hidden size="small" color={colors.brand} />
      ) : (
        <IconPaperclip size={22} color={colors.textSecondary} />
      )}
    </Pressable>
  )
}

/**
 * `flex-end` keeps the paperclip and the send button at the bottom while a multiline field grows,
 * up to 120. `minWidth: 0` lets the field shrink instead of pushing the button out, and the
 * paperclip's fixed size keeps the row still when the spinner replaces the icon.
 */
const styles = StyleSheet.create({
  composer: { gap: spacing.sm },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: spacing.sm },
  field: { flex: 1, minWidth: 0 },
  tall: { maxHeight: 120 },
  send: { minWidth: 68, paddingHorizontal: spacing.md },
  paperclip: { width: 44, height: 48, alignItems: 'center', justifyContent: 'center' },
  off: { opacity: 0.5 },
  closed: { paddingVertical: spacing.md, color: colors.textMuted, textAlign: 'center' },
})
