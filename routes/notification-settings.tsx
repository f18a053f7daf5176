export { NotificationSettingsScreen as default } from '#/features/notifications/preferences/NotificationSettingsScreen'
