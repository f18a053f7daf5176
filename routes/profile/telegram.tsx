export { TelegramLinkScreen as default } from '#/features/account/telegram/TelegramLinkScreen'
