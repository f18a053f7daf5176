export { Onboarding as default } from '#/features/sign-in/Onboarding'
