export { AnnouncementDetailScreen as default } from '#/features/announcements/AnnouncementDetailScreen'
