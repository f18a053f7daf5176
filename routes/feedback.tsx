export { FeedbackScreen as default } from '#/features/support/feedback/FeedbackScreen'
