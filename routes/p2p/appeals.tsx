export { P2PAppealsScreen as default } from '#/features/p2p/appeals/P2PAppealsScreen'
