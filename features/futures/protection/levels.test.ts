import { levelToSend } from './levels'

test('a level is sent as a plain number, an empty one clears', () =>
  expect(['1,250.5', ' ', '0', '-5', '12 USDT', '0,5'].map(levelToSend)).toEqual([
    '1250.5',
    '0',
    undefined,
    undefined,
    undefined,
    undefined,
  ]))
