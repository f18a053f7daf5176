export { AppLockScreen as default } from '#/features/account/app-lock/AppLockScreen'
