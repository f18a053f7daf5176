export { P2PBlockedUsersScreen as default } from '#/features/p2p/trader/P2PBlockedUsersScreen'
