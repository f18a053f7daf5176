/*
 * Runs the rewards and shop screens against a simulated exchange and checks both what the user
 * sees and which requests were sent. Faults are set up before the press or the opening they should
 * affect: an answer can be held back, lost or replaced by an error. Held requests go on only after
 * 'let-go', which lets a test act while one is under way.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { exchange, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { passTime } from '#/exchange/testing'
import { RewardsScreen } from './hub/RewardsScreen'
import { RewardShopScreen } from './shop/RewardShopScreen'

const claims = () => sentTo('/uc/rewards/claim')

test('a reward is claimed once, also when "Claim all" is pressed meanwhile', async () => {
  await openScreen({ rewards: RewardsScreen })
  exchange.tell('fault', { path: '/uc/rewards/claim', held: true })
  // The first press opens the question for this task, and the second one confirms it.
  await press('Claim reward: Daily login')
  await press('Claim reward')
  await waitFor(() => expect(claims()).toHaveLength(1))
  await press('Claim all (3)')
  await press('Claim all')
  // Waits until the joint run has made the single buttons busy, so that both claims for the first
  // task overlap before the answer is released.
  await waitFor(() => expect(screen.queryByRole('button', { name: /^Claim reward/ })).toBeNull())
  await act(async () => void exchange.tell('let-go'))
  await screen.findByText('4 of 7 done')
  // Three requests for three tasks show that the run joined the claim already under way instead of
  // sending a second one.
  expect(
    claims()
      .map(({ taskId }) => Number(taskId))
      .sort((a, b) => a - b),
  ).toEqual([11, 12, 13])
  expect(screen.queryByText(/already claimed/)).toBeNull()
})

test('a reward whose answer was lost counts as claimed when the exchange says so', async () => {
  await openScreen({ rewards: RewardsScreen })
  exchange.tell('fault', { path: '/uc/rewards/claim', lose: 'answer' })
  await press('Claim all (3)')
  await press('Claim all')
  // One task was done before, and the three claims make four; the one with the lost answer is
  // counted after the tasks are read again.
  await screen.findByText('4 of 7 done')
  expect(screen.queryByText(/This may have gone through/)).toBeNull()
})

test('a refused redemption is sent anew, and one whose answer was lost is found in the list', async () => {
  await openScreen({ 'reward-shop': RewardShopScreen })
  await screen.findByText('1,250')
  exchange.tell('fault', { path: '/uc/reward-shop/redeem', code: 500, message: 'Busy' })
  await press('Redeem 5 USDT voucher')
  await press('Redeem')
  await press('OK')
  exchange.tell('fault', { path: '/uc/reward-shop/redeem', lose: 'answer' })
  await press('Redeem 5 USDT voucher')
  await press('Redeem')
  await screen.findByText('Success! 5 USDT credited to your Spot wallet.')
  await press('OK')
  // The price of 200 is taken once: 1,250 − 200 = 1,050, although two requests were sent.
  await screen.findByText('1,050')
  await screen.findByText('−200 · COMPLETED')
  const [refused, paid] = sentTo('/uc/reward-shop/redeem')
  // After a refusal the next attempt is a new redemption, so it must carry a new key.
  expect(paid!.idempotencyKey).not.toBe(refused!.idempotencyKey)
})

test('a closed shop sells nothing, and guests are asked to log in', async () => {
  exchange.tell('reward-shop', { open: false })
  await openScreen({ 'reward-shop': RewardShopScreen }, { signedIn: false })
  await screen.findByText(/temporarily unavailable/)
  expect(await screen.findByRole('button', { name: 'Redeem 5 USDT voucher' })).toBeDisabled()
  expect(screen.getByRole('button', { name: 'Log In' })).toBeEnabled()
})

test('points that got no answer say so also while they are read again, or the shop would jump', async () => {
  jest.useFakeTimers()
  const path = '/uc/reward-shop/points-balance'
  // The two faults on this path apply to successive requests: the first is lost, and the second
  // stays open until it is let go.
  exchange.tell('fault', { path, lose: 'request' })
  exchange.tell('fault', { path, held: true })
  await openScreen({ 'reward-shop': RewardShopScreen })
  await passTime(250)
  await screen.findByText('Could not load. Please try again.')
  await waitFor(() => expect(sentTo(path)).toHaveLength(2), { timeout: 60_000, interval: 500 })
  // The second request is still held here, so the message must remain until an answer has come.
  expect(screen.getByText('Could not load. Please try again.')).toBeOnTheScreen()
  exchange.tell('let-go')
  await passTime(250)
  await waitFor(() => expect(screen.queryByText('Could not load. Please try again.')).toBeNull())
})
