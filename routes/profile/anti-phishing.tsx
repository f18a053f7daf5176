export { AntiPhishingScreen as default } from '#/features/account/anti-phishing/AntiPhishingScreen'
