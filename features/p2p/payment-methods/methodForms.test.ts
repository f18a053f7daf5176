/*
 * Checks the way of a payment method through its form: from the saved method to a draft, through a
 * change of type, and back to a request. The cases pin down what is required, what is sent empty
 * and what is left out.
 */
import { draftOf, maskedNumber, methodRequest, missingField, withType, type MethodDraft } from './methodForms'
import { mapMethod } from './paymentMethods'

/**
 * `values` comes last, so a case can replace the name Dana too.
 */
const draft = (methodType: string, values: MethodDraft['values']): MethodDraft => ({
  ...draftOf(undefined),
  methodType,
  values: { accountName: 'Dana', ...values },
})

// The first gap in the order of `required` counts. A phone number doesn't replace Revolut's e-mail
// address, and "paypal" in small letters is an unknown type, so it needs a bank.
test.each([
  [draftOf(undefined), 'accountName'],
  [draft('Bank Transfer', { bankName: ' ' }), 'accountNumber'],
  [draft('Bank Transfer', { accountNumber: '1' }), 'bankName'],
  [draft('Revolut', { phone: '1' }), 'email'],
  [draft('Venmo', { phone: '1' }), undefined],
  [draft('paypal', { accountNumber: '1' }), 'bankName'],
])('%j lacks %s', (form, field) => {
  expect(missingField(form)).toBe(field)
})

test('what a type asks for is sent, and nothing that is empty', () => {
  // Both places are filled, but the required e-mail address wins over the phone number.
  const sent = methodRequest(draft('Zelle', { phone: '555', email: ' a@b.c ' }), undefined)
  expect(sent).toEqual({ methodType: 'Zelle', currency: 'USD', accountName: 'Dana', accountNumber: 'a@b.c' })
})

const account = { methodType: 'Bank Transfer', accountName: 'Dana', accountNumber: '12345', currency: 'EUR' }
const bank = { bankName: 'Northgate', swiftCode: 'NG', label: 'Main', qrCodeUrl: '/upload/private/1.png' }
const stored = mapMethod({ id: 7, ...account, ...bank })

test('what a saved method no longer has is taken away', () => {
  // The label of one space is trimmed to nothing, yet sent, because "Main" was saved before.
  const emptied = { ...draftOf(stored), label: ' ', qrCodeUrl: '' }
  const sent = methodRequest(emptied, stored)
  expect(sent).toMatchObject({ id: '7', label: '', qrCodeUrl: '', swiftCode: 'NG', currency: 'EUR' })
  const paypal = withType(draftOf(stored), 'PayPal')
  expect(paypal).toMatchObject({ values: { accountName: 'Dana' }, qrCodeUrl: '' })
  const request = methodRequest({ ...paypal, values: { ...paypal.values, email: 'a@b.c' } }, stored)
  expect(request).toMatchObject({ accountNumber: 'a@b.c', bankName: '', swiftCode: '' })
  // It was empty before and is empty now, so there is nothing to take away.
  expect(request).not.toHaveProperty('routingNumber')
})

test('an e-mail address opens in its own field and goes back where it came from', () => {
  const paypal = mapMethod({ id: 8, methodType: 'PayPal', accountName: 'Dana', accountNumber: 'a@b.c' })
  expect(draftOf(paypal).values).toMatchObject({ email: 'a@b.c', accountNumber: '' })
  expect(methodRequest(draftOf(paypal), paypal).accountNumber).toBe('a@b.c')
  // PayPal's form has no field for the bank, yet saving must not wipe it.
  const withBank = { ...paypal, bankName: 'Northgate' }
  expect(methodRequest(draftOf(withBank), withBank).bankName).toBe('Northgate')
  // Four characters are too few to mask.
  expect(['12345678', '1234', '@dana_moreau'].map(maskedNumber)).toEqual(['****5678', '1234', '****reau'])
})
