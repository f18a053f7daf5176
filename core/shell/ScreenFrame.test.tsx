import { act, screen } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { useState } from 'react'
import { Input } from '#/core/inputs/Input'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useSession } from '#/core/session/session'
import { exchange, fill, openScreen, press } from '#/core/testing/openScreen'
import { Button } from '#/core/ui/Button'
import { Text } from '#/core/ui/text'

function Sheet() {
  const [note, setNote] = useState('')
  return (
    <>
      <Input aria-label="Note" value={note} onChangeText={setNote} />
      <Button title="Details" onPress={() => router.push('/more')} />
    </>
  )
}
const Home = () => (
  <BottomSheet visible title="Order" onClose={() => undefined}>
    <Sheet />
  </BottomSheet>
)

test('a sheet makes way for the screen opened from it, and is as it was afterwards', async () => {
  await openScreen({ index: Home, more: () => <Text>All of it</Text> }, { signedIn: false })
  await fill('Note', 'patient')
  await press('Details')
  await screen.findByText('All of it')
  expect(screen.queryByText('Order')).toBeNull()
  await act(async () => router.back())
  await screen.findByText('Order')
  expect(screen.getByLabelText('Note')).toHaveProp('value', 'patient')
})

test('what one account has typed does not stand there for the next', async () => {
  const Notes = () => (
    <>
      <Stack.Screen options={{ title: 'Notes' }} />
      <Sheet />
    </>
  )
  await openScreen({ notes: Notes })
  await fill('Note', 'mine')
  const other = String(exchange.tell('sign-in', { email: 'secure@norvanta.example' }))
  await act(() => useSession.getState().establish(other))
  expect(await screen.findByLabelText('Note')).toHaveProp('value', '')
  expect(JSON.stringify(screen.toJSON())).toContain('"title":"Notes"')
})

test('what can’t be drawn takes neither its neighbours with it nor the way home', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => undefined)
  let broken = true
  const Fragile = () => {
    if (broken) throw new Error('nothing here')
    return <Text>Drawn</Text>
  }
  await openScreen({ index: () => <Text>Welcome</Text>, more: Fragile }, { signedIn: false })
  await act(async () => router.push('/more'))
  await screen.findByText('Something went wrong')
  await press('Go Home')
  await screen.findByText('Welcome')

  await act(async () => router.push('/more'))
  await screen.findByText('Something went wrong')
  broken = false
  await press('Try Again')
  await screen.findByText('Drawn')
})
