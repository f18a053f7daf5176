/**
 * Builds a whole HTML page as one string, passing the heading, the text and the button's label
 * through the escaping function first. Escaping replaces each special letter in a single pass, so
 * the ampersands it adds are not escaped again. The form has no action, so pressing the button
 * posts to the same address that served the page.
 */
export const escapeHtml = (text: string) =>
  text.replace(/[&<>"]/g, (letter) => ({ '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' })[letter]!)

/** An outside provider's page for a payment or an identity check. Without a button it only says what happened. */
export const checkoutPage = (heading: string, text: string, button?: string): string => `<!doctype html>
<html lang="en">
<meta name="viewport" content="width=device-width">
<title>Checkout</title>
<style>
  :root { color-scheme: light }
  body { margin: 0; min-height: 100vh; display: grid; place-items: center; background: #eef2f7; color: #16202c;
    font: 15px/1.5 system-ui, sans-serif }
  main { width: min(340px, 100vw - 32px); padding: 28px; box-sizing: border-box; background: #fff;
    border: 1px solid #d8dfe8; border-radius: 16px }
  h1 { margin: 0 0 4px; font-size: 20px } p { margin: 0 0 20px; color: #56616e }
  button { width: 100%; height: 48px; font: 700 15px system-ui, sans-serif; border: 0; border-radius: 8px;
    background: #1d4ed8; color: #fff }
</style>
<main>
  <h1>${escapeHtml(heading)}</h1>
  <p>${escapeHtml(text)}</p>
  ${button === undefined ? '' : `<form method="post"><button>${escapeHtml(button)}</button></form>`}
</main>`
