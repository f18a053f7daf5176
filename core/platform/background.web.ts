/**
 * Colours the page's body; the promise is already fulfilled when returned.
 */
export async function setBackground(color: string): Promise<void> {
  document.body.style.backgroundColor = color
}
