/** What follows in these addresses names a customer's card, which is enough to charge it. */
const cardAddress = /(\/payments\/process|\/pop\/[^\s/?]+|\/digital-payment)\S*/g;

/** Whoever knows the id of an invitation may choose its first password. */
const invitation = /(\/child-contacts\/)[^\s/?]+/g;

/** Takes the cards, and the invitations, out of a record before it leaves for the telemetry service. */
export function hideCards(record: Record<string, unknown> = {}): void {
  for (const [key, value] of Object.entries(record)) {
    if (typeof value === 'string') record[key] = value.replace(cardAddress, '$1').replace(invitation, '$1id');
  }
}
