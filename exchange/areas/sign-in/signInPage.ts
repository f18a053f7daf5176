/*
 * Builds, as one string, the page on which somebody says which account to continue with. The query
 * decides which provider the heading names, and it also travels on in hidden fields, so the form's
 * post to /login carries provider, return and challenge next to the account. Nothing is stored or
 * checked here.
 */
import { escapeHtml } from '../wallet/checkoutPage.ts'

const names: Record<string, string> = { google: 'Google', metamask: 'MetaMask', telegram: 'Telegram' }

/** The web site's page on which somebody signs in with an outside provider, here with one press. */
export function signInPage(query: Record<string, string>, email: string): string {
  // The name goes into the page as it stands, because it comes from the table and not from the
  // query. The provider has to be one of the table's three keys.
  const name = names[query.provider!]!
  // These values do come from the query and end up inside quoted attributes, hence the escaping.
  // All three have to be present.
  const hidden = ['provider', 'return', 'challenge']
    .map((field) => `<input type="hidden" name="${field}" value="${escapeHtml(query[field]!)}">`)
    .join('')
  return `<!doctype html>
<html lang="en">
<meta name="viewport" content="width=device-width">
<title>Sign in to Norvanta</title>
<style>
  :root { color-scheme: dark }
  body { margin: 0; min-height: 100vh; display: grid; place-items: center; background: #0b0e11; color: #eaecef;
    font: 15px/1.5 system-ui, sans-serif }
  main { width: min(340px, 100vw - 32px); padding: 28px; box-sizing: border-box; background: #15181d;
    border: 1px solid #23272f; border-radius: 16px }
  h1 { margin: 0 0 4px; font-size: 20px } p { margin: 0 0 20px; color: #9aa3af }
  label { display: block; margin-bottom: 16px; color: #9aa3af; font-size: 12px }
  input { width: 100%; box-sizing: border-box; margin-top: 6px; padding: 12px; font: inherit; color: #eaecef;
    background: #1b1f26; border: 1px solid #23272f; border-radius: 8px }
  button { width: 100%; height: 48px; font: 700 15px system-ui, sans-serif; border: 0; border-radius: 8px;
    background: #00d68f; color: #0a0a0a }
</style>
<main>
  <h1>Continue with ${name}</h1>
  <p>${name} tells Norvanta who you are.</p>
  <form method="post" action="/login">${hidden}
    <label>Account <input name="account" type="email" value="${escapeHtml(email)}"></label>
    <button>Continue</button>
  </form>
</main>`
}
