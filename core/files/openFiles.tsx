import { useState } from 'react'
import { openLink } from '#/core/platform/links'
import { shareFile, showsPdf, viewFile } from '#/core/platform/openFile'
import { PdfViewerModal } from './PdfViewerModal'
import type { LoadedFile } from './privateFiles'

/** Hands a file to another app. */
export async function openExternally(file: LoadedFile, dialogTitle?: string): Promise<boolean> {
  try {
    if (file.local) return await shareFile(file, dialogTitle)
    await openLink(file.uri)
    return true
  } catch {
    return false
  }
}

/** Opens a PDF in an app that reads them, or offers every app that takes one. */
export async function openPdfOnAndroid(file: LoadedFile): Promise<boolean> {
  if (!file.local) return openExternally(file)
  const pdf = { uri: file.uri, type: 'application/pdf' }
  try {
    await viewFile(pdf)
    return true
  } catch {
    return shareFile(pdf).catch(() => false)
  }
}

/** The caller places `pdfModal` in its tree: it shows the PDF where the platform can draw one itself. */
export function usePdfOpener(title?: string) {
  const [shown, setShown] = useState<LoadedFile>()
  return {
    openPdf: async (file: LoadedFile): Promise<boolean> => {
      if (!showsPdf) return openPdfOnAndroid(file)
      setShown(file)
      return true
    },
    pdfModal: showsPdf && <PdfViewerModal file={shown} title={title} onClose={() => setShown(undefined)} />,
  }
}
