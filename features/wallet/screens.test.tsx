/*
 * Runs the wallet screens against a simulated exchange and checks what a user sees when requests
 * fail, hang or lose their answer. Each test opens a route, steers the exchange with "tell", acts
 * through the visible controls and then reads the screen, the query cache or the list of sent
 * requests. The recurring concern is money: a failed read must not look like zero, a transfer must
 * not be sent twice, and balances must follow what the screens report.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { queryClient } from '#/core/api/queryClient'
import { readBalances, walletQuery } from '#/core/balances/wallets'
import { exchange, findToast, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { depositNetworksQuery } from '#/features/wallet/deposit/depositQueries'
import { DepositScreen } from '#/features/wallet/deposit/DepositScreen'
import { WalletHistoryScreen } from '#/features/wallet/history/HistoryScreen'
import { WalletScreen } from '#/features/wallet/overview/WalletScreen'
import { RecordsScreen } from '#/features/wallet/records/RecordsScreen'
import { RecoverDepositScreen } from '#/features/wallet/recover/RecoverDepositScreen'
import { TransferScreen } from '#/features/wallet/transfer/TransferScreen'
import type { NetworkOption } from './networks'

/**
 * All wallet routes are registered together, so a test can move from one screen to another while
 * the first stays mounted below.
 */
const open = (at: string) =>
  openScreen(
    {
      wallet: WalletScreen,
      'wallet/transfer': TransferScreen,
      'wallet/deposit': DepositScreen,
      'wallet/records': RecordsScreen,
      'wallet/history': WalletHistoryScreen,
      'wallet/recover-deposit': RecoverDepositScreen,
    },
    { at },
  )
/**
 * The tests count on a fault being used up by one request: a Retry after it gets a real answer.
 */
const refuse = (path: string) => exchange.tell('fault', { path, code: 500, message: 'Busy' })
const loadError = 'Could not load. Please try again.'

test('a wallet that cannot be read is no empty one, and what was read stays', async () => {
  refuse('/uc/asset/spot-wallets')
  refuse('/uc/forex/account')
  await open('/wallet')
  await screen.findByText(loadError)
  // A balance of zero here would tell the user that the money is gone.
  expect(screen.queryByText('$0.00')).toBeNull()
  await press('Retry')
  await screen.findByText('Frozen 250')
  refuse('/uc/asset/spot-wallets')
  // This second read fails too, but now there is older data, which must remain on the screen.
  await act(() => queryClient.refetchQueries({ queryKey: ['wallets'] }))
  expect(screen.getByText(/^Available 12,230.55/)).toBeTruthy()

  // The forex account is read only when its tab is opened, so the fault set at the start takes
  // effect here.
  await fireEvent.press(screen.getByRole('tab', { name: 'Forex' }))
  await screen.findByText('Forex account unavailable')
})

test('an empty spot wallet leads to a deposit, and reads no other one', async () => {
  exchange.demo.balances.spot.clear()
  await open('/wallet')
  await screen.findByText('No assets yet')
  // Only the wallet of the open tab may be asked for; the others would be needless requests.
  expect(exchange.requests.filter(({ url }) => /fund-wallets|forex/.test(url))).toEqual([])
  // Several buttons bear this name; the last one is taken.
  await fireEvent.press(screen.getAllByRole('button', { name: 'Deposit' }).at(-1)!)
  await screen.findByText('Recent Deposits')
})

test('a transfer without an answer may have gone through: the balance is read again, nothing is sent again', async () => {
  await open('/wallet/transfer')
  await screen.findByText('Available: 12230.550000 USDT')
  await fireEvent.changeText(screen.getByLabelText('Amount'), '1,000.5')
  // The exchange carries out the transfer and only its answer is lost, so the app can't know
  // whether it worked.
  exchange.tell('fault', { path: '/uc/v2/asset/changev3', lose: 'answer' })
  await press('Transfer')
  await screen.findByText(/This may have gone through\./)
  // Read again after the lost answer: 12230.55 less 1000.5 leaves 11230.05.
  await screen.findByText('Available: 11230.050000 USDT')
  // The amount stays in the field, without its thousands comma, since the outcome is open.
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '1000.5')
  // Comparing the whole list also proves that there was just one request.
  expect(sentTo('/uc/v2/asset/changev3')).toEqual([
    { currency_id: '0', currency_name: 'USDT', from_field: 'spot', to_field: 'funding', amount: '1000.5' },
  ])
})

test('the wallet below shows at once what a transfer has moved', async () => {
  await open('/wallet')
  await screen.findByText(/^Available 12,230.55/)
  await fireEvent.press(screen.getByRole('tab', { name: 'Forex' }))
  await screen.findAllByText(/1,500/)
  // Pushed on top of the wallet, which stays mounted with the balances it has already read.
  await act(async () => router.push('/wallet/transfer?from=spot&to=forex'))
  await screen.findByText('Available: 12230.550000 USDT')
  await fireEvent.changeText(screen.getByLabelText('Amount'), '500')
  await press('Transfer')
  await screen.findByText('Successfully transferred 500 USDT')
  await act(async () => router.back())
  // The 500 arrive here, 1,500 becoming 2,000, and are missing from spot, where 12,230.55 becomes
  // 11,730.55.
  await screen.findAllByText(/2,000/)
  await fireEvent.press(screen.getByRole('tab', { name: 'Spot' }))
  await screen.findByText(/^Available 11,730.55/)
})

test('a transfer also updates a balance that no screen shows at the moment', async () => {
  const futures = walletQuery('futures')
  await open('/wallet/transfer?from=spot&to=futures')
  // Reads the cache and not the screen, because no component shows this wallet. It gives undefined
  // as long as nothing has been read.
  const free = () => readBalances(queryClient.getQueryData(futures.queryKey) ?? [])[0]?.available.toNumber()
  // Fills the cache without subscribing to it, so an update that reaches only queries in use would
  // miss this one.
  await queryClient.fetchQuery(futures)
  const before = free()!
  await screen.findByText('Available: 12230.550000 USDT')
  await fireEvent.changeText(screen.getByLabelText('Amount'), '500')
  await press('Transfer')
  await waitFor(() => expect(free()).toBe(before + 500))
})

test('a transfer that is answered late leaves what was typed meanwhile', async () => {
  await open('/wallet/transfer')
  await screen.findByText('Available: 12230.550000 USDT')
  await fireEvent.changeText(screen.getByLabelText('Amount'), '500')
  let answer = () => {}
  // The promise runs its callback at once, so "answer" is the real release function before
  // anything can call it.
  const held = new Promise<void>((resolve) => (answer = resolve))
  globalThis.fetch = async (...request) => {
    const response = await exchange.fetch(...request)
    // The exchange has already handled the transfer at this point; only the way back of its answer
    // is held up.
    if ((request[0] as string).endsWith('/changev3')) await held
    return response
  }
  await press('Transfer')
  // Changes the form while the first transfer is under way, so its late success no longer belongs
  // to what is typed.
  await press('Swap wallets')
  await fireEvent.changeText(screen.getByLabelText('Amount'), '20')
  answer()
  // The success is told in a toast and not in the form, which by now holds another transfer.
  await findToast('Successfully transferred 500 USDT')
  expect(screen.queryByText('Successfully transferred 500 USDT')).toBeNull()
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '20')
  await press('Transfer')
  await screen.findByText('Successfully transferred 20 USDT')
  // With nothing typed in between, a success does empty the field, unlike the late one above.
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '')
})

test('a refused transfer is told also when its screen was left, and a second one has to wait for it', async () => {
  await open('/wallet')
  await act(async () => router.push('/wallet/transfer'))
  await screen.findByText('Available: 12230.550000 USDT')
  await fireEvent.changeText(screen.getByLabelText('Amount'), '500')
  // Refused, but only once "let-go" is told, so the screen can be left and opened again before
  // that.
  exchange.tell('fault', { path: '/uc/v2/asset/changev3', held: true, code: 500, message: 'Wallet frozen' })
  await press('Transfer')
  await act(async () => router.back())
  await act(async () => router.push('/wallet/transfer'))
  // The screen is a new one, yet it knows of the transfer still under way and offers no second
  // one.
  expect(screen.getByRole('button', { name: 'Processing…' })).toBeBusy()
  await act(async () => router.back())
  exchange.tell('let-go')
  // No transfer screen is open now, so the message has to name the transfer it is about.
  await findToast('Transfer 500 USDT: Wallet frozen')
  expect(sentTo('/uc/v2/asset/changev3')).toHaveLength(1)
})

test('a coin that was bought into the funding wallet can leave it, and MAX fills in no more than there is', async () => {
  // Nine decimals, more than the screen shows or the field takes, so that any rounding would be
  // noticed.
  exchange.tell('credit', { coin: 'KSM', amount: '0.123456789', wallet: 'funding' })
  await open('/wallet/transfer?from=funding&to=spot')
  await press('Coin: USDT')
  expect(await screen.findByRole('radio', { name: /^BTC/ })).toHaveTextContent(/0\.015$/)
  await press(/^KSM/, 'radio')
  await screen.findByText('Available: 0.123456 KSM')
  await press('MAX')
  // The label cuts to six decimals and MAX to eight. Rounding would give 0.12345679, which is more
  // than the 0.123456789 in the wallet.
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '0.12345678')
})

test('a balance that cannot be read is not shown as none, and says so until it is', async () => {
  const path = '/uc/asset/fund-wallets'
  refuse(path)
  // A second fault for the same path: the first refuses the opening read, this one holds back the
  // answer to Retry.
  exchange.tell('fault', { path, held: true })
  await open('/wallet/transfer?from=funding&to=spot')
  await screen.findByText(loadError)
  expect(screen.getByText('Available: -- USDT')).toBeTruthy()
  await press('Retry')
  // While the retry is pending, neither the dashes nor the error may give way to a zero.
  expect(screen.getByText('Available: -- USDT')).toBeTruthy()
  expect(screen.getByText(loadError)).toBeTruthy()
  await act(async () => void exchange.tell('let-go'))
  // The first digit must not be 0, so a balance of none wouldn't pass.
  await screen.findByText(/^Available: [1-9]/)
  expect(screen.queryByText(loadError)).toBeNull()
})

// The link asks for ETH, but with the forex wallet the coin is USDT, and it must still be USDT
// after the change to Earn.
test('the coin of the forex wallet stays when another wallet is chosen', async () => {
  await open('/wallet/transfer?from=spot&to=forex&coin=ETH')
  await press('To: Forex Wallet')
  await fireEvent.press(await screen.findByRole('radio', { name: 'Earn Wallet' }))
  await screen.findByRole('button', { name: 'To: Earn Wallet' })
  expect(screen.getByRole('button', { name: 'Coin: USDT' })).toBeTruthy()
})

test('a deposit: no address without its network, and lists that failed can be asked for again', async () => {
  refuse('/uc/deposit/networks')
  refuse('/uc/deposit/history')
  await open('/wallet/deposit?coin=usdt')
  await screen.findByText(loadError)
  await screen.findByText('Could not load recent deposits.')
  expect(screen.queryByText('Deposit Address')).toBeNull()
  // Networks and recent deposits failed separately, and each has its own button.
  for (const retry of screen.getAllByRole('button', { name: 'Retry' })) await fireEvent.press(retry)
  await screen.findByText(/^0x8F2b/)
  await screen.findByText('• Send only USDT via Ethereum (Mainnet)')
  await screen.findAllByText('Credited')
})

/**
 * Three screens that show a deposit's status, each with its own query.
 */
const withDeposits = ['/wallet/deposit', '/wallet/records', '/wallet/history']
test.each(withDeposits)('what reads "Credited" on %s is in the balance at once', async (page) => {
  await open(page)
  const spot = walletQuery('spot')
  const held = () => readBalances(queryClient.getQueryData(spot.queryKey) ?? [])[0]?.available.toNumber()
  await queryClient.fetchQuery(spot)
  const before = held()!
  // Waits until all is quiet, so the rise below can't come from a first load that was still
  // running.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0))
  await screen.findAllByText('Credited')
  // No confirmations are required, so the deposit is credited straight away.
  exchange.tell('deposit', { amount: '77', required: 0 })
  // Keys are matched part by part, so "wallet" doesn't reach those under "wallets". The balance
  // has to be read again because the new status was seen.
  await act(() => queryClient.refetchQueries({ queryKey: ['wallet'] }))
  await screen.findByText('+77 USDT')
  await waitFor(() => expect(held()).toBe(before + 77))
})

test('a wrapped answer where a bare list belongs is no list', async () => {
  // Answers with success, but puts the list inside an object where the bare list is expected.
  const wrap = (path: string, ...records: object[]) =>
    exchange.tell('fault', { path, code: 0, data: { records } })
  wrap('/uc/deposit/history', { coin_name: 'USDT', amount: 7 })
  wrap('/uc/deposit/coins', { symbol: 'DOGE' })
  await open('/wallet/deposit')
  await screen.findByText('No recent deposits')
  await fireEvent.press(screen.getByRole('button', { name: /^Coin:/ }))
  // The fallback coins are offered, and DOGE from the wrapped answer is not.
  await screen.findByRole('radio', { name: /^ETH/ })
  expect(screen.queryByText('DOGE')).toBeNull()
})

test('an address is always that of the coin and network shown, with its memo', async () => {
  await open('/wallet/deposit?coin=eth')
  // Opens a selector by its name and picks an option; both steps wait, as the options may still be
  // loading.
  const choose = async (what: RegExp, option: RegExp) => {
    await fireEvent.press(await screen.findByRole('button', { name: what }))
    await fireEvent.press(await screen.findByRole('radio', { name: option }))
  }
  await screen.findByText(/^0x8F2b/)
  await fireEvent.press(screen.getByRole('button', { name: /^Network:/ }))
  await screen.findByRole('radio', { name: /^Ethereum/ })
  // Test networks must not be offered, since real coins sent there would be lost.
  expect(screen.queryByText(/sepolia/)).toBeNull()
  await fireEvent.press(screen.getByRole('radio', { name: /^Ethereum/ }))

  await choose(/^Coin:/, /^USDT/)
  await choose(/^Network:/, /^Tron/)
  await screen.findByText(/^TQ5n/)
  // The address of the former network must be gone, not just joined by the new one.
  expect(screen.queryByText(/^0x8F2b/)).toBeNull()
  await choose(/^Coin:/, /^XRP/)
  await screen.findByText(/^rN7H/)
  expect(screen.getByText('204817736')).toBeTruthy()
  // The memo stands above the address: nobody copies the address without having seen it.
  expect(screen.getAllByRole('button', { name: /^Copy/ })[0]).toHaveAccessibleName('Copy memo or tag')
  expect(screen.queryByText(/^TQ5n/)).toBeNull()
})

test('a default network stays when another one is listed first, and leaves no address when it closes', async () => {
  await open('/wallet/deposit?coin=USDT')
  await screen.findByRole('button', { name: /^Network: Ethereum/ })
  // The recovery screen opens above the deposit screen, and both use the networks of the same
  // coin, so one refetch reaches both.
  await act(async () => router.push('/wallet/recover-deposit?coin=USDT'))
  await screen.findByRole('radio', { name: /^Ethereum/, checked: true })
  const { queryKey } = depositNetworksQuery('USDT')
  const list = queryClient.getQueryData<NetworkOption[]>(queryKey)!
  // The same networks in reverse order, with the default mark moved to the one that now comes
  // first.
  const data = [...list].reverse().map(({ network, coinNetwork }, index) => ({
    network,
    coinNetwork: { ...coinNetwork, isDefaultNetwork: index === 0 ? 1 : 0 },
  }))
  exchange.tell('fault', { path: '/uc/deposit/networks', code: 0, data })
  await act(() => queryClient.refetchQueries({ queryKey }))
  // Waits for the new order to be drawn; otherwise the next check would pass on the old list.
  await waitFor(() => expect(screen.getAllByRole('radio')[0]).not.toHaveTextContent(/^Ethereum/))
  expect(screen.getByRole('radio', { name: /^Ethereum/ })).toBeChecked()
  await act(async () => router.back())
  await screen.findByRole('button', { name: /^Network: Ethereum/ })
  await screen.findByText(/^0x8F2b/)
  // Now the selected network itself is missing from the answer.
  const others = data.filter(({ network }) => !String(network?.name).startsWith('Ethereum'))
  exchange.tell('fault', { path: '/uc/deposit/networks', code: 0, data: others })
  await act(() => queryClient.refetchQueries({ queryKey }))
  await screen.findByRole('button', { name: 'Network: Select network' })
  // An address left standing here would belong to a network that is no longer offered.
  expect(screen.queryByText(/^0x8F2b/)).toBeNull()
})

test('a recovered deposit shows in the list, also when the answer was lost', async () => {
  await open('/wallet/recover-deposit?coin=USDT')
  // The whole address of an explorer page is entered, with slashes, a query and a fragment around
  // the hash, which useRecover has to pick out.
  await fireEvent.changeText(
    await screen.findByLabelText('Transaction Hash (TX ID)'),
    'https://explorer.example/#/tx/0x5d1f0c7b9e2a48d3b6f1c0e9a7d4825f3b6c1e0d9a8f7b2c4e5d6a1b0c9f8e7d/?cluster=main#log',
  )
  await screen.findAllByText('Credited')
  // Makes sure that the deposit isn't listed beforehand, so finding it later means something.
  expect(screen.queryByText('+250 USDT')).toBeNull()
  exchange.tell('fault', { path: '/uc/deposit/recover', lose: 'answer' })
  await press('Recover Deposit')
  await screen.findByText(/This may have gone through\./)
  // The lost answer can't have brought this row; it comes from reading the deposits again.
  await screen.findByText('+250 USDT')
})

test('records that are there stay when they cannot be read again', async () => {
  refuse('/uc/deposit/records')
  await open('/wallet/records')
  await screen.findByText(/^Could not load records/)
  await press('Retry')
  // One page of 20 is loaded, while the total counts all 45 records.
  await screen.findByText('Showing 20 of 45')
  refuse('/uc/deposit/records')
  await act(() => queryClient.refetchQueries({ queryKey: ['wallet', 'records'] }))
  // A failed refetch leaves the loaded pages in place and doesn't replace them with the error.
  expect(screen.getByText('Showing 20 of 45')).toBeTruthy()
})
