export { P2PPaymentMethodsScreen as default } from '#/features/p2p/payment-methods/P2PPaymentMethodsScreen'
