/** What follows in these addresses names a customer's card, which is enough to charge it. */
const cardAddress = /(\/payments\/process|\/pop\/[^\s/?]+|\/digital-payment)\S*/g;

/** Takes the cards out of a record before it leaves for the telemetry service. */
export function hideCards(record: Record<string, unknown> = {}): void {
  for (const [key, value] of Object.entries(record)) {
    if (typeof value === 'string') record[key] = value.replace(cardAddress, '$1');
  }
}
