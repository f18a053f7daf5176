/*
 * Shows a full page over the app that reads one QR code, from the camera or from a chosen picture.
 * Both sources end in `deliver`, which passes on the first text that isn't empty and drops the
 * rest until the scanner is opened again. The camera is mounted only once its permission is
 * granted; until then the page offers a button that asks for it. Closing is up to the caller, who
 * sets `visible`.
 */
import { useRef } from 'react'
import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native'
import { CloseButton } from '#/core/overlays/CloseButton'
import { Overlay, useOverlayState } from '#/core/overlays/Overlay'
import { StatusIcons } from '#/core/overlays/StatusIcons'
import { pickPhoto } from '#/core/platform/filePicker'
import { QrCamera, readQrPicture } from '#/core/platform/QrCamera'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Row } from '#/core/ui/layout'
import { useReduceMotion } from '#/core/ui/systemSettings'
import { Text } from '#/core/ui/text'
import { notifyError } from '#/core/ui/toast'
import { useInsets } from '#/core/ui/useInsets'
import { useCameraPermission } from './useCameraPermission'

/**
 * `title` and `hint` fall back to general texts when they are left out.
 */
interface QrScannerProps {
  visible: boolean
  /**
   * Called by the close button and by the overlay's own request to close. The scanner stays until
   * `visible` changes.
   */
  onClose: () => void
  /** Gets the text of the first code that is read after the scanner opened, unchanged. The caller hides the scanner. */
  onScan: (text: string) => void
  title?: string
  /** Under the frame: what to point at. */
  hint?: string
}

/** The app's one way to read a QR code. */
export function QrScanner({ visible, onClose, onScan, title, hint }: QrScannerProps) {
  const { t } = useTranslation()
  // Both the heading on the page and the label of the overlay. Only a missing title is replaced;
  // an empty one stays empty.
  const heading = title ?? t('scan.title')
  return (
    <Overlay visible={visible} onRequestClose={onClose} label={heading}>
      <ScannerPage title={heading} hint={hint ?? t('scan.hint')} onClose={onClose} onScan={onScan} />
    </Overlay>
  )
}

/** Mounted anew for every opening, so that each delivers one code. */
function ScannerPage({ title, hint, onClose, onScan }: Required<Omit<QrScannerProps, 'visible'>>) {
  // `visible` turns false as soon as closing begins, while `progress` still moves the page.
  const { progress, visible } = useOverlayState()
  const { top, bottom } = useInsets()
  const { height } = useWindowDimensions()
  const reduceMotion = useReduceMotion()
  // Until the system has answered, `permission` is undefined: no camera is mounted, and `NoCamera`
  // shows with its button to grant access.
  const { permission, ask } = useCameraPermission()
  // A ref, since the camera can report the same code again before a new render, and a state would
  // still have its old value then.
  const delivered = useRef(false)

  // Takes the texts of both the camera and the picture button. Only '' counts as empty: a text of
  // spaces is delivered as it is.
  const deliver = (text: string) => {
    // The camera goes on while the page slides away.
    if (!visible || delivered.current || text === '') return
    // Set before the call, so that nothing `onScan` sets off can lead to a second delivery.
    delivered.current = true
    onScan(text)
  }
  // On a screen 800 high, a progress of 0.25 puts the page 600 down, and 1 puts it in place. With
  // reduced motion both ends are 0, and the page doesn't slide.
  const slide = progress.interpolate({ inputRange: [0, 1], outputRange: [reduceMotion ? 0 : height, 0] })
  return (
    <Animated.View style={[styles.page, { transform: [{ translateY: slide }] }]}>
      <StatusIcons onDark />
      {permission?.granted && <QrCamera onRead={deliver} />}
      <Row style={[styles.head, { paddingTop: top + spacing.sm }]}>
        <Text role="heading" numberOfLines={1} fits style={styles.title}>
          {title}
        </Text>
        <CloseButton disc="picture" onPress={onClose} />
      </Row>
      <View style={styles.middle}>
        {permission?.granted ? (
          <>
            <View style={styles.frame} />
            <Text style={styles.hint}>{hint}</Text>
          </>
        ) : (
          <NoCamera refused={permission?.canAskAgain === false} onAsk={ask} />
        )}
      </View>
      <View style={[styles.foot, { paddingBottom: bottom + spacing.xl }]}>
        {readQrPicture && <PictureButton read={readQrPicture} onRead={deliver} />}
      </View>
    </Animated.View>
  )
}

/**
 * Stands in the place of the frame while the camera may not be used. `refused` changes only the
 * words: the button calls the same `onAsk` either way, which reads the permission anew and opens
 * the settings only if the system still refuses for good.
 */
function NoCamera({ refused, onAsk }: { refused: boolean; onAsk: () => void }) {
  const { t } = useTranslation()
  return (
    <View style={styles.noCamera}>
      <Text role="heading" style={styles.noCameraTitle}>
        {t('scan.permTitle')}
      </Text>
      <Text style={styles.noCameraText}>{t('scan.permBody')}</Text>
      {refused && <Text style={styles.noCameraText}>{t('scan.permDenied')}</Text>}
      <Button
        title={refused ? t('scan.openSettings') : t('scan.permGrant')}
        onPress={onAsk}
        style={styles.noCameraButton}
      />
    </View>
  )
}

interface PictureButtonProps {
  /**
   * `readQrPicture` can be missing, so the page checks for it before it shows the button.
   */
  read: NonNullable<typeof readQrPicture>
  /**
   * Gets only texts that were found, never an empty one.
   */
  onRead: (text: string) => void
}

/**
 * Reads a code from a photo instead of the camera. The camera goes on meanwhile; if it delivers
 * first, `deliver` drops the text of the picture.
 */
function PictureButton({ read, onRead }: PictureButtonProps) {
  const { t } = useTranslation()
  async function choose() {
    const picture = await pickPhoto()
    // No picture was chosen: the scanner stays as it was, without a message.
    if (!picture) return
    const text = await read(picture.uri)
    // An empty text means that no code was found. It is reported here because `deliver` would drop
    // it in silence; the user can then choose another picture.
    if (text === '') notifyError(t('scan.noCodeInPicture'))
    else onRead(text)
  }
  return (
    <Button size="sm" title={t('scan.choosePicture')} onPress={() => void choose()} style={styles.picture} />
  )
}

// Black with light texts in both palettes: the texts lie over the camera's picture.
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#000000' },
  head: {
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingBottom: spacing.sm,
    // Keeps the title legible before a bright picture.
    backgroundColor: 'rgba(0, 0, 0, 0.45)',
  },
  title: { flex: 1, color: colors.white, fontSize: 17, fontFamily: type.display },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: spacing.xl },
  frame: { width: 240, height: 240, borderRadius: radius.xl, borderWidth: 3, borderColor: colors.white },
  hint: {
    marginTop: spacing.xl,
    paddingVertical: spacing.sm,
    paddingHorizontal: spacing.md,
    borderRadius: radius.md,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
    color: colors.white,
    fontSize: 14,
    textAlign: 'center',
  },
  noCamera: { alignItems: 'center', gap: spacing.md, maxWidth: 320 },
  noCameraTitle: { color: colors.white, fontSize: 18, fontFamily: type.heading, textAlign: 'center' },
  noCameraText: { color: '#c3c9d3', fontSize: 14, lineHeight: 20, textAlign: 'center' },
  noCameraButton: { alignSelf: 'stretch', marginTop: spacing.sm, paddingHorizontal: spacing.xl },
  foot: { alignItems: 'center' },
  picture: { paddingHorizontal: spacing.xl },
})
