export { Onboarding as default } from '#/features/sign-in/welcome/Onboarding'
