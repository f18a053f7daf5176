/*
 * Renders the page and reads the props that reach the web view, then tests the rules for addresses
 * and for script values directly. Touches and load errors are played as events on the rendered
 * page. The flag behind the mocked phone module is shared by the tests, so the one that clears it
 * has to set it again.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { WebPage } from './WebPage'
import { mayLoad, scriptValue } from './webPageRules'

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with "mock". The flag is read at each call, so a test can change it after rendering.
 */
let mockHasWebView = true
jest.mock('#/core/platform/phone', () => ({ phone: { hasWebView: () => mockHasWebView } }))

test('unless it is allowed to, a page runs no scripts, stores nothing and leads nowhere', async () => {
  await render(<WebPage background="#fff" label="Announcement" html="<p>Hello</p>" />)
  const page = screen.getByLabelText('Announcement')
  expect(page.props).toMatchObject({
    javaScriptEnabled: false,
    domStorageEnabled: false,
    allowFileAccess: false,
    allowFileAccessFromFileURLs: false,
    allowUniversalAccessFromFileURLs: false,
    setSupportMultipleWindows: false,
    thirdPartyCookiesEnabled: false,
    mixedContentMode: 'never',
  })
  // An address that this list refuses would be opened outside the app.
  expect(page.props.originWhitelist).toEqual(['*'])
  const mayGo = (url: string) => page.props.onShouldStartLoadWithRequest({ url, isTopFrame: true })
  expect(['about:blank', 'https://elsewhere.example/', 'intent://scan/#Intent;end'].map(mayGo)).toEqual([
    true,
    false,
    false,
  ])
})

test('a finger that moves across, or a second one, keeps the screen around from scrolling', async () => {
  await render(<WebPage background="#fff" label="Chart" />)
  // The rows are one continuous sequence, each starting from the state the last one left. A move
  // of 6 across stays below the limit of 8; 10 across and 4 down passes, as 10 is also more than
  // twice 4. The move to 150, 160 would not pass by itself, 50 against 60, but once held, the page
  // stays held until the touch ends or is cancelled.
  for (const [event, pageX, pageY, fingers, holds] of [
    ['touchStart', 100, 100, 1, false],
    ['touchMove', 106, 130, 1, false],
    ['touchCancel', 106, 130, 0, false],
    ['touchStart', 100, 100, 1, false],
    ['touchMove', 110, 104, 1, true],
    ['touchMove', 150, 160, 1, true],
    ['touchEnd', 150, 160, 0, false],
    ['touchStart', 100, 100, 2, true],
  ] as const) {
    // Only the length of `touches` is read, so an array of empty places is enough.
    const nativeEvent = { pageX, pageY, touches: Array(fingers) }
    await fireEvent(screen.getByLabelText('Chart'), event, { nativeEvent })
    expect(screen.getByLabelText('Chart').props.nestedScrollEnabled).toBe(holds)
  }
})

test('a link that leads to nothing brings the page back', async () => {
  await render(<WebPage background="#fff" label="Announcement" html="<p>Hello</p>" />)
  const page = screen.getByLabelText('Announcement')
  await fireEvent(page, 'error')
  // The error raises the count used as the key, so React mounts a new view instead of updating the
  // old one.
  expect(screen.getByLabelText('Announcement') === page).toBe(false)
})

const service = { mayOpen: (address: string) => address.startsWith('https://charts.example/') }
const document = { file: 'file:///cache/private-files/1-0.pdf' }

test("without the phone's web view nothing loads any more, until there is one", async () => {
  mockHasWebView = false
  const onLoadEnd = jest.fn()
  await render(<WebPage background="#fff" label="Chart" onLoadEnd={onLoadEnd} />)
  // No web view is there to report the end of loading, so the page calls this itself; otherwise a
  // screen waiting for it would wait on.
  expect(onLoadEnd).toHaveBeenCalled()
  expect(screen.queryByLabelText('Chart')).toBeNull()
  mockHasWebView = true
  await fireEvent.press(screen.getByRole('button', { name: 'Retry' }))
  expect(screen.getByLabelText('Chart')).toBeOnTheScreen()
})

test.each([
  ['the page itself', 'about:blank', {}, true],
  ['a place in the page', 'about:blank#fees', {}, true],
  ['any web site', 'https://charts.example/', {}, false],
  ['the service it was allowed', 'https://charts.example/BTC', service, true],
  ['another web site', 'https://charts.example.evil.example/', service, false],
  ['the service without encryption', 'http://charts.example/', { mayOpen: () => true }, false],
  ['a script', 'javascript:alert(1)', { mayOpen: () => true }, false],
  ['another app', 'intent://scan/#Intent;scheme=zxing;end', { mayOpen: () => true }, false],
  ['a page inside the address', 'data:text/html,<script>1</script>', { mayOpen: () => true }, false],
  ['a file', 'file:///data/data/com.norvanta.app/databases/store', { mayOpen: () => true }, false],
  ['the document it shows', document.file, document, true],
  ['the file beside it', 'file:///cache/private-files/1-1.pdf', document, false],
  ['a link in the document', 'https://charts.example/', document, false],
])('whether a page may go to %s', (_what, address, limits, allowed) => {
  // `mayOpen` alone doesn't decide: even where it accepts everything, the rows with http, script,
  // app, data and file addresses expect a refusal.
  expect(mayLoad(address, limits)).toBe(allowed)
})

// The third argument marks a request from an inner frame, which the page passes when `isTopFrame`
// is false.
test('a frame inside a page may show web sites, and no file or script', () => {
  const addresses = ['https://widget.example/', 'file:///etc/hosts', 'javascript:alert(1)']
  expect(addresses.map((address) => mayLoad(address, {}, true))).toEqual([true, false, false])
})

test('no text ends the script that it is written into', () => {
  const hostile = { symbol: '</script><script>alert(1)</script><!--', note: '"\u2028\u2029' }
  const written = scriptValue(hostile)
  // An HTML parser ends a script at its closing tag even inside a string, so no "<" may remain.
  // The parsed result must still equal the input: characters are escaped, not dropped.
  expect(written).not.toMatch(/[<\u2028\u2029]/)
  expect(JSON.parse(written)).toEqual(hostile)
  expect(scriptValue(undefined)).toBe('null')
})
