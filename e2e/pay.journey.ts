import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import type { Exchange } from '../exchange/exchange.ts'
import { balanceOf } from '../exchange/people.ts'
import { checkAccess } from './access.ts'
import { field, press } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'
import { holdBeforeCamera } from './qr.ts'

closeAfterwards()

async function openPay() {
  const phone = await openPhone({ signedIn: true, path: '/pay' })
  await phone.page.getByText('Available: 2,150 USDT').waitFor()
  const [careful, locked] = ['secure@norvanta.example', 'locked@norvanta.example'].map((email) =>
    phone.exchange.people.byEmail(email)!,
  )
  const has = (person = careful!) => balanceOf(person, 'funding', 'USDT').available.toNumber()
  return { ...phone, careful: careful!, locked: locked!, has }
}

async function write(page: Page, name: string, text: string): Promise<void> {
  await field(page, name).fill('')
  await field(page, name).pressSequentially(text)
}
async function sendWithCode(page: Page, exchange: Exchange): Promise<void> {
  const mailed = page.waitForResponse((answer) => answer.url().endsWith('/uc/pay/send-otp'))
  await press(page, 'Send')
  await mailed
  const code = exchange.tell('mailed-code', { email: exchange.demo.email })
  await write(page, 'Email code', String(code))
  await press(page, 'Confirm and send')
}

test('somebody pays by email, by Pay ID and by a scanned code', async () => {
  const { page, exchange, has } = await openPay()
  await checkAccess(page)
  await write(page, 'Recipient', 'secure@norvanta.example')
  await field(page, 'Amount').pressSequentially('1,000')
  const found = await page.getByText(/^✓ se\*\*\*/).innerText()
  await sendWithCode(page, exchange)
  await page.getByText('Sent!').waitFor()
  assert.equal(has(), 1000)

  const payId = /\d+$/.exec(found)![0]
  await write(page, 'Recipient', payId)
  await field(page, 'Amount').fill('20')
  await page.getByText(/^✓ se\*\*\*/).waitFor()
  await sendWithCode(page, exchange)
  await page.getByText('Available: 1,130 USDT').waitFor()

  await holdBeforeCamera(page, `https://norvanta.example/pay?payId=${payId}&from=poster`)
  await press(page, 'Scan QR')
  await page.getByText(/^✓ se\*\*\*/).waitFor()
  assert.equal(await field(page, 'Recipient').inputValue(), payId)
  await field(page, 'Amount').fill('3')
  await sendWithCode(page, exchange)
  await page.getByText('−3 USDT').waitFor()
  await checkAccess(page)
  assert.equal(has(), 1023)
})

test('a payment whose answer got lost is paid once, and the next person gets theirs, too', async () => {
  const { page, exchange, has, locked } = await openPay()
  const ids: (string | null)[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/uc/pay/send'))
      ids.push(new URLSearchParams(request.postData() ?? '').get('reqId'))
  })
  await write(page, 'Recipient', 'secure@norvanta.example')
  await field(page, 'Amount').fill('50')
  await page.getByText(/^✓ se\*\*\*/).waitFor()
  await press(page, 'Send')
  await write(page, 'Email code', '000000')
  await press(page, 'Confirm and send')
  await page.getByText('This email code is wrong or has expired').waitFor()
  await write(page, 'Email code', String(exchange.tell('mailed-code', { email: exchange.demo.email })))
  exchange.tell('fault', { path: '/uc/pay/send', lose: 'answer' })
  await press(page, 'Confirm and send')
  // The answer was lost, but the app finds the payment in the history.
  await page.getByText('Sent!').waitFor()
  await page.getByText('−50 USDT').waitFor()
  await checkAccess(page)
  assert.equal(ids.length, 3)
  assert.equal(new Set(ids).size, 1)
  assert.equal(has(), 50)

  await write(page, 'Recipient', 'locked@norvanta.example')
  await field(page, 'Amount').fill('20')
  await page.getByText(/^✓ lo\*\*\*/).waitFor()
  await sendWithCode(page, exchange)
  await page.getByText('−20 USDT').waitFor()
  assert.equal(has(locked), 20)
  assert.equal(new Set(ids).size, 2)
})
