import { useQuery } from '@tanstack/react-query'
import { act, screen } from '@testing-library/react-native'
import { useSession, useSignedIn } from '#/core/session/session'
import { exchange, openScreen } from '#/core/testing/openScreen'
import { Text } from '#/core/ui/text'
import { apiGet } from './client'

const coins = '/uc/deposit/coins'
const wallets = '/uc/asset/spot-wallets'

function Coins() {
  const { data } = useQuery({ queryKey: ['coins'], queryFn: () => apiGet<unknown[]>(coins) })
  return <Text>{data ? `${data.length} coins` : 'loading'}</Text>
}
function Own() {
  const enabled = useSignedIn()
  const { data } = useQuery({ queryKey: ['own'], queryFn: () => apiGet<unknown[]>(wallets), enabled })
  return <Text>{data ? 'own coins' : 'nothing of yours'}</Text>
}

test('a list for everybody arrives also when the session ends while it loads', async () => {
  exchange.tell('fault', { path: coins, held: true })
  exchange.tell('fault', { path: wallets, held: true })
  await openScreen(
    <>
      <Coins />
      <Own />
    </>,
  )
  await act(async () => useSession.getState().expire())
  exchange.tell('let-go')
  await screen.findByText(/^[1-9]\d* coins$/)
  expect(screen.getByText('nothing of yours')).toBeOnTheScreen()
  expect(exchange.requests.filter(({ url }) => url === wallets)).toHaveLength(1)
})
