/*
 * Lets a developer pick a photo or PDF, upload it and see it again as a private picture. `Attach`
 * holds that whole path in its own state: the picked file, the failure text, the sending flag and
 * the ids of what was sent. The screen around it shows fixed examples of private files and a
 * message with attachments, and offers to log out.
 */
import { Stack } from 'expo-router'
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { AttachButton } from '#/core/files/AttachButton'
import { AttachmentChip } from '#/core/files/AttachmentChip'
import { MessageBody } from '#/core/files/MessageBody'
import type { PrivateFileRef } from '#/core/files/privateFiles'
import { PrivateImage } from '#/core/files/PrivateImage'
import { apiUpload } from '#/core/files/upload'
import {
  P2P_UPLOAD_PATH,
  prepareTicketImageUpload,
  prepareTicketPdfUpload,
  type TicketUpload,
  type UploadFile,
} from '#/core/files/uploadRules'
import { pickPdf, pickPhoto } from '#/core/platform/filePicker'
import { useSession, useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { ErrorBox } from '#/core/ui/states'
import { Section } from './Section'

/** Tries out files: they are picked, sent, and shown again to their owner. */
export function FilesScreen() {
  // The example pictures are drawn for a signed-in user and disappear after logging out.
  const signedIn = useSignedIn()
  const logout = useSession((session) => session.logout)
  return (
    <ScrollView style={{ backgroundColor: colors.bg }} contentContainerStyle={styles.page}>
      <Stack.Screen options={{ title: 'Files' }} />
      <Attach />
      <Section name="Private files: a picture, a document, an older address, nothing">
        <View style={styles.tiles}>
          {signedIn &&
            examples.map((ref) => (
              <PrivateImage key={`${ref.cls} ${ref.rowId}`} fileRef={ref} style={styles.tile} />
            ))}
        </View>
      </Section>
      <Section name="A message">
        <MessageBody attachmentLabel="Attachment" content={message} />
      </Section>
      <Button variant="outline" title="Log out" onPress={() => void logout()} />
    </ScrollView>
  )
}

/**
 * The first two share a row id, which is why the key of each picture joins class and id. The third
 * also carries an older address, and the last two use an id of 404.
 */
const examples: PrivateFileRef[] = [
  { cls: 'feedback', rowId: 1 },
  { cls: 'message', rowId: 1 },
  { cls: 'p2p-proof', rowId: 404, legacy: '/upload/2023/proof.png' },
  { cls: 'p2p-qr', rowId: 404 },
]
/**
 * Mixes the ways an attachment can be written: with and without a space after the colon, directly
 * after text, two in a row, and with an ftp address.
 */
const message =
  'Please compare:[Attachment: /upload/2023/proof.png]and the terms[Attachment:/terms.pdf][Attachment:ftp://x/y]'

function Attach() {
  const { t } = useTranslation()
  const [file, setFile] = useState<UploadFile>()
  const [failure, setFailure] = useState('')
  const [sending, setSending] = useState(false)
  const [sent, setSent] = useState<string[]>([])

  // Takes the outcome of either picker. Undefined, when nothing was picked, clears the failure and
  // leaves the file alone; a refused file shows its reason; an accepted one replaces the attach
  // buttons with the chip and the send button.
  function take(upload: TicketUpload | undefined) {
    setFailure(upload?.ok === false ? t(upload.errorKey) : '')
    if (upload?.ok) setFile(upload.file)
  }
  async function send(chosen: UploadFile) {
    setSending(true)
    setFailure('')
    try {
      const path = await apiUpload(chosen, P2P_UPLOAD_PATH)
      // The digits before the extension are the row id: a path ending in '/812.png' gives '812'.
      // The newest goes first, and the id then serves as key and file reference of the picture
      // below.
      setSent([/(\d+)\.\w+$/.exec(path)![1]!, ...sent])
      // Reached after a successful upload; on a failure the file stays chosen and can be sent
      // again.
      setFile(undefined)
    } catch (error) {
      setFailure((error as Error).message)
    }
    // Runs after success and failure alike, because the catch above ends the error.
    setSending(false)
  }
  return (
    <Section name="Attach and send">
      {file ? (
        <>
          <AttachmentChip file={file} disabled={sending} onRemove={() => setFile(undefined)} />
          <Button title="Send" loading={sending} onPress={() => void send(file)} />
        </>
      ) : (
        <>
          <AttachButton
            title="📎 Attach photo"
            onPress={() =>
              void pickPhoto().then((photo) =>
                take(photo && prepareTicketImageUpload(photo, 'support-ticket')),
              )
            }
          />
          <AttachButton
            title="Attach PDF"
            testID="attach-pdf"
            onPress={() =>
              void pickPdf().then((document) => take(document && prepareTicketPdfUpload(document)))
            }
          />
        </>
      )}
      <ErrorBox text={failure} />
      <View style={styles.tiles}>
        {sent.map((rowId) => (
          <PrivateImage key={rowId} fileRef={{ cls: 'p2p-chat', rowId }} style={styles.tile} />
        ))}
      </View>
    </Section>
  )
}

const styles = StyleSheet.create({
  page: { gap: spacing.xl, padding: spacing.lg },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
  tile: { width: 120, height: 120, borderRadius: 10 },
})
