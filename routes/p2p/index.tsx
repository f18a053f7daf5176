export { P2PMarketScreen as default } from '#/features/p2p/market/P2PMarketScreen'
