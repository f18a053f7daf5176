export { P2POrderScreen as default } from '#/features/p2p/room/P2POrderScreen'
