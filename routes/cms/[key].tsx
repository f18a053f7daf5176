export { CmsScreen as default } from '#/features/announcements/CmsScreen'
