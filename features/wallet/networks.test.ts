/*
 * Pins down how strictly the network helpers read the exchange's records: which flags count as on,
 * which network is chosen, how it is named and when an address is accepted. Each case starts from
 * a network that is fully open and changes only the fields it is about.
 */
import {
  depositNetworkOpen,
  isTestNetwork,
  networkLabel,
  pickDepositNetwork,
  pickWithdrawNetwork,
  readAddressAnswer,
  withdrawNetworkOpen,
  type NetworkOption,
} from './networks'

/**
 * The overrides are spread last, so a case can replace an id or a flag, also with a value of the
 * wrong type.
 */
const option = (network: object = {}, coinNetwork: object = {}): NetworkOption => ({
  network: { id: 1, name: 'Tron', enabled: 1, ...network },
  coinNetwork: { depositEnabled: 1, withdrawEnabled: 1, enabled: 1, suspended: 0, ...coinNetwork },
})

// The two booleans are the results for deposits and for withdrawals. They differ on purpose:
// deposits want real numbers and the coin's own switch, withdrawals accept '1' and look at
// `suspended`.
test.each<[string, NetworkOption, boolean, boolean]>([
  ['all switched on', option(), true, true],
  ['a switch as text', option({}, { depositEnabled: '1', withdrawEnabled: '1' }), false, true],
  ['an id as text', option({ id: '1' }), false, true],
  ['suspended', option({}, { suspended: 1 }), true, false],
  ['the coin switched off', option({}, { enabled: 0 }), false, true],
  ['half a record', { network: { id: 1 } }, false, false],
])('%s: is it open for deposits, for withdrawals?', (_name, network, deposits, withdrawals) => {
  expect(depositNetworkOpen(network)).toBe(deposits)
  expect(withdrawNetworkOpen(network)).toBe(withdrawals)
})

test('the default network is the marked one if it is open, else the first that is', () => {
  const marked = { isDefaultNetwork: 1 }
  expect(pickDepositNetwork([option(), option({ id: 2 }, marked)])).toBe(2)
  // A mark that comes as text doesn't count, so the first open network is taken.
  expect(pickDepositNetwork([option({}, { isDefaultNetwork: '1' }), option({ id: 2 })])).toBe(1)
  expect(pickDepositNetwork([option({ id: 2 }, { ...marked, depositEnabled: 0 }), option({ id: 3 })])).toBe(3)
  // This network is open for withdrawals, but an id that is text is not passed on.
  expect(pickWithdrawNetwork([option({ id: '7' })])).toBeUndefined()
  expect(pickDepositNetwork({ records: [option()] })).toBeUndefined()
})

test('names of networks, and which are test networks', () => {
  const label = (displayName: string, tokenStandard: string) =>
    networkLabel(option({ displayName }, { tokenStandard }))
  // The standard replaces what stood in brackets; the next case already contains it, in other
  // capitals, and stays as it is.
  expect(label('Ethereum (Mainnet)', 'ERC20')).toBe('Ethereum (ERC20)')
  expect(label('Tron (trc20)', 'TRC20')).toBe('Tron (trc20)')
  expect(label('Bitcoin', 'NULL')).toBe('Bitcoin')
  // The name is compared with its capitals, so 'Sepolia' is not matched by 'sepolia'.
  expect(
    [{ is_testnet: 1 }, { name: 'shasta' }, { name: 'Sepolia' }].map((one) => isTestNetwork(option(one))),
  ).toEqual([true, true, false])
})

test('an address comes only with a plain yes; a refusal needs its reason', () => {
  const address = { address: 'bc1q' }
  const kinds = [
    { code: 0, data: address },
    { code: 200, data: address },
    { code: 0, data: { address: ' ' } },
    { code: 4000, data: address },
    { code: 503, message: ' ' },
    { code: 4031, message: 'Suspended' },
    null,
  ].map((envelope) => readAddressAnswer(envelope).kind)
  // Code 200 is no yes here, and neither is 0 with a blank address. 503 with a blank message has
  // no reason to show, and 4031 is not among the codes of a refusal.
  expect(kinds).toEqual(['ok', 'error', 'error', 'error', 'error', 'error', 'error'])
  expect(readAddressAnswer({ code: 403, message: ' Paused ' })).toEqual({
    kind: 'refused',
    message: 'Paused',
  })
})
