/*
 * Draws the form for sending feedback: category, subject, message, contact, star rating and one
 * screenshot. The values and actions come in from useFeedback through a single prop, and each
 * input hands back only the field it changes. The form itself therefore keeps no state, and the
 * rating row is controlled in the same way.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { AttachButton } from '#/core/files/AttachButton'
import { AttachmentChip } from '#/core/files/AttachmentChip'
import { IconStar } from '#/core/icons/icons'
import { Chips } from '#/core/inputs/Chips'
import { LongField, TextField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { pressedState } from '#/core/inputs/ToggleButton'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Labelled, Row } from '#/core/ui/layout'
import { Body, Label, Title } from '#/core/ui/text'
import { categoryLabel, FEEDBACK_CATEGORIES, ratingLabel, STARS } from './feedbackRules'
import type { useFeedback } from './useFeedback'

export function FeedbackForm({ feedback }: { feedback: ReturnType<typeof useFeedback> }) {
  const { t } = useTranslation()
  // While a screenshot uploads, the submit button is disabled, so the form can't be sent before
  // the upload has ended.
  const { form, change, uploading, attach } = feedback
  // Undefined until a picture is attached, which decides between the attach button and the chip.
  // The chip shows the local file but takes its name from the last non-empty part of the path:
  // 'a/b/shot.jpg' gives 'shot.jpg', and so does 'a\\b\\shot.jpg'. A path without such a part
  // falls back to 'screenshot.jpg'.
  const { screenshot } = form
  return (
    <Card style={styles.form}>
      <Title>{t('feedback.sendFeedback')}</Title>
      <Form of={feedback} button={t('feedback.submit')} disabled={uploading} onSubmit={feedback.submit}>
        <Labelled label={t('account.support.category')}>
          <Chips
            options={FEEDBACK_CATEGORIES.map((value) => ({ value, label: categoryLabel(value, t) }))}
            value={form.category}
            onChange={(category) => change({ category })}
          />
        </Labelled>
        <TextField
          label={t('account.feedback.subjectOptional')}
          placeholder={t('feedback.subjectPlaceholder')}
          autoCapitalize="sentences"
          value={form.subject}
          onChangeText={(subject) => change({ subject })}
        />
        <LongField
          label={t('feedback.message')}
          placeholder={t('feedback.messagePlaceholder')}
          value={form.message}
          onChangeText={(message) => change({ message })}
          style={styles.message}
        />
        <TextField
          label={t('feedback.contact')}
          placeholder={t('feedback.contactPlaceholder')}
          keyboardType="email-address"
          value={form.contact}
          onChangeText={(contact) => change({ contact })}
        />
        <Rating value={form.rating} onChange={(rating) => change({ rating })} />
        <Labelled label={t('feedback.screenshotOptional')}>
          {screenshot ? (
            <AttachmentChip
              file={{
                uri: screenshot.localUri,
                name: screenshot.path.split(/[/\\]/).findLast(Boolean) ?? 'screenshot.jpg',
                type: 'image/jpeg',
              }}
              onRemove={() => change({ screenshot: undefined })}
            />
          ) : (
            <AttachButton
              title={uploading ? t('common.uploading', 'Uploading…') : t('feedback.chooseScreenshot')}
              loading={uploading}
              onPress={attach}
            />
          )}
        </Labelled>
      </Form>
    </Card>
  )
}

/**
 * The value is one of STARS, or 0 for no rating.
 */
interface RatingProps {
  value: number
  onChange: (rating: number) => void
}

/** A tap on the chosen star takes the rating away. */
function Rating({ value, onChange }: RatingProps) {
  const { t } = useTranslation()
  // With a value of 3, the stars up to 3 are gold but only the third counts as pressed. Tapping
  // the third again reports 0, and tapping the fifth reports 5. The star compares itself with the
  // value passed in, so the caller has to store each report for the next tap to work.
  return (
    <View>
      <Row between>
        <Label>{t('feedback.experienceRating')}</Label>
        <Body style={styles.rating}>{ratingLabel(value, t)}</Body>
      </Row>
      <Row>
        {STARS.map((star) => (
          <Pressable
            key={star}
            role="button"
            aria-label={`${star} star`}
            {...pressedState(star === value)}
            onPress={() => onChange(star === value ? 0 : star)}
            style={fades(styles.star)}
          >
            <IconStar size={28} color={star <= value ? colors.gold : colors.textMuted} />
          </Pressable>
        ))}
      </Row>
    </View>
  )
}

/**
 * A star's touch area is 44 wide around an icon of 28, which leaves 8 on either side. The margin
 * of -4 draws the areas together, so the icons don't stand too far apart; neighbouring areas
 * overlap a little.
 */
const styles = StyleSheet.create({
  form: { gap: spacing.lg },
  message: { minHeight: 120 },
  rating: { color: colors.gold, fontSize: 13 },
  star: { width: 44, height: 44, marginLeft: -4, alignItems: 'center', justifyContent: 'center' },
})
