import { redirectSystemPath } from './incomingLinks'

test('a link that ends a page in the browser opens no screen, whoever sends it; others do', () => {
  const open = (path: string, initial = false) => redirectSystemPath({ path, initial })
  expect(open('norvanta://auth?code=abc')).toBeNull()
  expect(open('norvanta:///auth?code=abc')).toBeNull()
  expect(open('norvanta://kyc?done=1')).toBeNull()
  expect(open('norvanta://auth?code=abc', true)).toBe('/')
  expect(open('norvanta://authors')).toMatch(/^norvanta:\/\/authors\b/)
  expect(open('norvanta://market/BTC-USDT')).toMatch(/^norvanta:\/\/market\/BTC-USDT\b/)
})

test('a link inside a link opens no screen: the router would open it without `linkedAt`', () => {
  const forex = encodeURIComponent('norvanta://forex?symbol=GOLD')
  const links = [
    `norvanta://x?__expo_url=${forex}`,
    `norvanta://x?__expo%5Furl=${forex}`,
    `norvanta://x?__expo_url=${encodeURIComponent(`norvanta://x?__expo_url=${forex}`)}`,
    `norvanta://expo-development-client/?url=${forex}`,
  ]
  for (const path of links) {
    expect(redirectSystemPath({ path, initial: false })).toBeNull()
    expect(redirectSystemPath({ path, initial: true })).toBe('/')
  }
})
