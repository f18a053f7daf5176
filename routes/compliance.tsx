export { ComplianceScreen as default } from '#/features/support/ComplianceScreen'
