/*
 * Draws the pictures of an appeal in two states: those chosen on this phone and not yet sent, and
 * those that the exchange already holds. The first are shown from their local files and can be
 * removed; the list itself belongs to `useEvidence`, and the field only calls its `add` and
 * `remove`. The second are loaded as private files, by a reference built from the appeal and the
 * picture's position.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native'
import { PrivateImage } from '#/core/files/PrivateImage'
import type { UploadedPicture } from '#/core/files/usePictureUpload'
import { IconClose } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Divider, Labelled, Row } from '#/core/ui/layout'
import { evidenceFile, MAX_EVIDENCE, type AppealDetail } from './appealRecord'
import type { Evidence } from './useEvidence'

interface EvidenceFieldProps {
  evidence: Evidence
  /** What the button says; if left out, how many pictures there are and may be. */
  title?: string
  /** Clears an earlier error. */
  onAdd: () => void
}

/** The pictures chosen so far, and the way to one more. */
export function EvidenceField({ evidence, title, onAdd }: EvidenceFieldProps) {
  const { t } = useTranslation()
  const { items, busy, isFull, add, remove } = evidence
  // While a picture uploads, the button says so whatever `title` is. Otherwise, without a title,
  // two pictures give a count of 2 out of 5. At five `isFull` disables the button, and removing
  // one enables it again.
  return (
    <>
      <PendingEvidence items={items} onRemove={remove} />
      <Button
        variant="outline"
        title={
          busy
            ? t('p2p.orderDetail.uploading')
            : (title ?? t('mobile.p2pOrder.addEvidenceCount', { n: items.length, max: MAX_EVIDENCE }))
        }
        disabled={busy || isFull}
        onPress={() => {
          // Runs before the picker opens, so that an error from an earlier try doesn't stand
          // beside the new picture.
          onAdd()
          add()
        }}
      />
    </>
  )
}

interface PendingEvidenceProps {
  items: readonly UploadedPicture[]
  /**
   * Must be given the very object from `items`: `useEvidence` removes by identity, and a copy with
   * the same path would remove nothing.
   */
  onRemove: (item: UploadedPicture) => void
}

function PendingEvidence({ items, onRemove }: PendingEvidenceProps) {
  const { t } = useTranslation()
  // Without pictures there is no empty row, which would still take up a gap in the form.
  if (items.length === 0) return null
  // Screen readers hear a position counted from 1, so the button on the third tile speaks of 3.
  // After a removal the later tiles move up and their numbers change, while the keys stay with the
  // paths.
  return (
    <Row style={styles.tiles}>
      {items.map((item, index) => (
        <View key={item.path}>
          <Image source={{ uri: item.localUri }} style={styles.tile} />
          <Pressable
            role="button"
            aria-label={ofSubject(t('common.remove'), `${index + 1}`, t)}
            hitSlop={8}
            onPress={() => onRemove(item)}
            style={styles.remove}
          >
            <IconClose size={12} color={colors.white} />
          </Pressable>
        </View>
      ))}
    </Row>
  )
}

/** The pictures that came with an appeal. */
export function EvidencePictures({ appeal, size }: { appeal: AppealDetail; size: number }) {
  const { t } = useTranslation()
  if (appeal.evidence.length === 0) return null
  // The index must be the place in `appeal.evidence` as it came, because `evidenceFile` uses it
  // both as the reference's index and to look up the path. Sorting or filtering the list here
  // would ask for the wrong picture.
  return (
    <>
      <Divider />
      <Labelled label={t('p2p.appealSection.evidence')}>
        <Row style={styles.tiles}>
          {appeal.evidence.map((path, index) => (
            <PrivateImage
              key={path}
              fileRef={evidenceFile(appeal, index)}
              style={[styles.tile, { width: size, height: size }]}
            />
          ))}
        </Row>
      </Labelled>
    </>
  )
}

/**
 * `tile` gives 64 by 64 to the pending pictures; `EvidencePictures` overrides it with its own
 * size. The remove button hangs 8 over the tile's corner, and its 24 with a `hitSlop` of 8 on
 * either side makes 40 to touch.
 */
const styles = StyleSheet.create({
  tiles: { flexWrap: 'wrap', gap: spacing.md },
  tile: { width: 64, height: 64, borderRadius: radius.md, backgroundColor: colors.muted },
  remove: {
    position: 'absolute',
    top: -8,
    right: -8,
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.red,
  },
})
