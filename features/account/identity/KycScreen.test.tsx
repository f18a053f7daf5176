/*
 * Runs the verification screen against a simulated exchange, with the native pickers and the
 * browser mocked. The tests cover the redirect to a provider up to the decision by staff, levels
 * that can't be read, and uploads that are refused, cancelled or failed. They steer the exchange
 * with tell and check both what the user sees and what was sent.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { getDocumentAsync } from 'expo-document-picker'
import { File, Paths } from 'expo-file-system'
import { launchImageLibraryAsync } from 'expo-image-picker'
import { openAuthSessionAsync } from 'expo-web-browser'
import { queryClient } from '#/core/api/queryClient'
import { useSession } from '#/core/session/session'
import { exchange, fill, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { KycScreen } from './KycScreen'

// Automatic mocks: the pickers and the browser do nothing until a test gives them a result.
jest.mock('expo-web-browser')
jest.mock('expo-image-picker')
jest.mock('expo-document-picker')

const unverified = { realNameStatus: 0, achievedLevel: 0 }

test("only the provider's page is opened; a rejected application says why, and keeps what was typed", async () => {
  exchange.tell('user', unverified)
  exchange.tell('identity-check', { enabled: true, mode: 'redirect', provider: 'veriff' })
  jest.mocked(openAuthSessionAsync).mockResolvedValue({ type: 'dismiss' } as never)
  await openScreen({ kyc: KycScreen })
  await fill('Full legal name', ' Ana Silva ')
  // The digits are Arabic-Indic and the name has spaces around it; the request must carry 'P123'
  // and 'Ana Silva'.
  await fill('ID / passport number', 'P١٢٣')
  // What looks like the expected host is just the user part before the @; the real host is the one
  // after it, so the page must not be opened.
  exchange.tell('identity-check', { page: 'https://identity.test@evil.example/' })
  await press('Continue to Veriff')
  await screen.findByText('Verification could not be started securely. Please contact support.')
  expect(openAuthSessionAsync).not.toHaveBeenCalled()

  exchange.tell('identity-check', { page: 'https://identity.test/42' })
  // The request arrives but its answer is lost, so the app can't know whether the application was
  // made and has to say so.
  exchange.tell('fault', { path: '/uc/approve/real/name', lose: 'answer' })
  await press('Continue to Veriff')
  await screen.findByText(/This may have gone through/)
  await press('Continue to Veriff')
  await waitFor(() =>
    expect(openAuthSessionAsync).toHaveBeenCalledWith(
      'https://identity.test/42',
      expect.any(String),
      expect.anything(),
    ),
  )
  // One request for each press: the refused page, the lost answer and the one that opened the
  // browser. All three carry the same cleaned values.
  expect(sentTo('/uc/approve/real/name')).toEqual(Array(3).fill({ realName: 'Ana Silva', idCard: 'P123' }))

  exchange.tell('review-identity', { verdict: 'rejected', reason: 'The photo is blurred' })
  await fill('ID / passport number', 'P124')
  await press('Continue to Veriff')
  await screen.findByText('The photo is blurred')
  expect(await screen.findByLabelText('ID / passport number')).toHaveProp('value', 'P124')

  // What staff decide next shows on the profile, too, which reads the user record.
  exchange.tell('review-identity', { verdict: 'verified' })
  // Reading the details again yields a changed object, which makes the screen refresh the user
  // record as well.
  await act(() => queryClient.invalidateQueries())
  await waitFor(() => expect(useSession.getState().user).toMatchObject({ realNameStatus: 2 }))
})

test('nobody is told that withdrawals are unlimited because the levels could not be read', async () => {
  exchange.tell('fault', { path: '/uc/approve/kyc/levels', code: 500 })
  await openScreen({ kyc: KycScreen })
  // Comes from the built-in levels, which stand in while the read fails.
  await screen.findByText('Level 3: Enhanced Verification')
  await screen.findByText('Could not load. Please try again.')
  expect(screen.queryByText('Withdraw: no daily limit')).toBeNull()
  await press('Retry')
  await screen.findByText('Withdraw: up to $50K/day')
  screen.getByText('Withdraw: no daily limit')
})

test('a file that is too large stays on the phone, and a failed upload can be repeated', async () => {
  const bill = new File(Paths.cache, 'bill.pdf')
  await bill.write('%PDF')
  // Each call sets the result of one pick, so it has to come before the upload that uses it.
  const pdf = (size: number) =>
    jest.mocked(getDocumentAsync).mockResolvedValueOnce({
      canceled: false,
      assets: [{ uri: bill.uri, name: 'Bill May.pdf', size }],
    } as never)
  await openScreen({ kyc: KycScreen })
  const upload = async (kind: string) => {
    await press('Proof of Address: Upload Document')
    await press(kind)
  }
  // 10 * 1024 * 1024 is 10,485,760 bytes; this is one byte more.
  pdf(10 * 1024 * 1024 + 1)
  await upload('PDF document')
  await screen.findByText('File size must be under 10MB.')
  jest.mocked(launchImageLibraryAsync).mockResolvedValueOnce({ canceled: true, assets: null })
  await upload('Photo')
  await waitFor(() => expect(screen.queryByText('File size must be under 10MB.')).toBeNull())
  // The picker's own error is technical, so the user gets the general text instead.
  jest.mocked(launchImageLibraryAsync).mockRejectedValueOnce(new Error("Failed to read a file 'file:///'"))
  await upload('Photo')
  await screen.findByText('Upload failed. Please try again.')
  // None of the three attempts so far, too large, cancelled and unreadable, may have sent
  // anything.
  expect(sentTo('/uc/upload/private/upload')).toEqual([])

  exchange.tell('fault', { path: '/uc/upload/private/upload', code: 500, message: 'The disk is full' })
  pdf(2000)
  await upload('PDF document')
  await screen.findByText('The disk is full')
  // The tile is back with its usual name, so the upload can be tried again.
  screen.getByRole('button', { name: 'Proof of Address: Upload Document' })
})
