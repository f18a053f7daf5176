export { GiftCardsScreen as default } from '#/features/gift-cards/GiftCardsScreen'
