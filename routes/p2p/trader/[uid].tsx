export { P2PTraderProfileScreen as default } from '#/features/p2p/trader/P2PTraderProfileScreen'
