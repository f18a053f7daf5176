export { P2PMyOrdersScreen as default } from '#/features/p2p/my-orders/P2PMyOrdersScreen'
