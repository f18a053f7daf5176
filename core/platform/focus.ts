/** TalkBack moves on by itself when everything behind is hidden from it; only a browser needs to be told. */
export function takeFocus(_view: unknown): () => void {
  return () => {}
}
