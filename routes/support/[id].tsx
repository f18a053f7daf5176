export { TicketDetailScreen as default } from '#/features/support/tickets/TicketDetailScreen'
