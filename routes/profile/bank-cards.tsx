export { BankCardsScreen as default } from '#/features/wallet/bank-account/BankCardsScreen'
