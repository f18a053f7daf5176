/*
 * Checks the way from a raw record to badges, through `badgeFieldsFrom` and then `badgeChips`,
 * with one row for each case.
 */
import { badgeChips, badgeFieldsFrom } from './badgeFields'

/**
 * Returns the last part of a key, so `p2p.level.diamond` is expected as `diamond`.
 */
const t = ((key: string) => key.split('.').at(-1)) as never
/**
 * Each flag is set in a different form that must count as true.
 */
const all = { isVerified: 1, isMarketMaker: true, isInstitutional: '1', isPremiumLiquidity: 'true' }

test.each([
  [{ isOfficial: 'true', merchantType: 'super' }, ['🛡 official'], 0],
  [{ merchantType: 'Official' }, [], 0],
  [{ merchantLevel: 2, merchantLevelName: 'Pro' }, ['🥇 Pro'], 0],
  [{ merchantLevel: '1' }, ['🥈 silver'], 0],
  [{ merchantLevel: 5 }, [], 0],
  [{ merchantBadge: ' 🦊 ' }, ['🦊 normal'], 0],
  [{ merchantType: 'new', merchantBadge: '  ' }, ['🌱 new'], 0],
  [{ merchantLevel: 3, ...all }, ['💎 diamond', '✓ verified', '🤝 mm'], 2],
  [{ isVerified: null, trader: { isVerified: 1 } }, ['✓ verified'], 0],
  [{ isVerified: false, trader: { isVerified: true } }, [], 0],
  [{ isVerified: 'yes', isMarketMaker: 2 }, [], 0],
  [undefined, [], 0],
])('%j shows %j, and hides %d', (record, shown, hidden) => {
  // With a limit of 2, the four flags of `all` show two and hide two.
  const badges = badgeChips(badgeFieldsFrom(record), 2, t)
  expect(badges.chips.map(({ icon, label }) => `${icon} ${label}`)).toEqual(shown)
  expect(badges.hidden).toBe(hidden)
})
