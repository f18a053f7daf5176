export { P2PAdDetailScreen as default } from '#/features/p2p/ad-detail/P2PAdDetailScreen'
