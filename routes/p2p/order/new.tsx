export { P2PNewOrderScreen as default } from '#/features/p2p/new-order/P2PNewOrderScreen'
