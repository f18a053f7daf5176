export { IeoSubscriptionsScreen as default } from '#/features/launches/subscriptions/IeoSubscriptionsScreen'
