const secrets: [pattern: RegExp, replacement: string][] = [
  // What follows in these addresses names a customer's card, which is enough to charge it.
  [/(\/payments\/process|\/pop\/[^\s/?]+|\/digital-payment)\S*/g, '$1'],
  // Whoever knows the id of an invitation may choose its first password.
  [/(\/child-contacts\/)[^\s/?]+/g, '$1id'],
  // Colleagues are searched for by name.
  [/(\/child-contacts)\?\S*/g, '$1'],
  // In some countries people sign in with their phone number as they dial it.
  [/(username=)[^\s&#]+/gi, '$1name'],
  [/[\w.+-]+(?:@|%40)[\w-]+\.[\w.-]+/g, 'mail'],
  [/(?:\+|%2B)\d{7,}/gi, 'phone'],
];

const withoutSecrets = (text: string): string =>
  secrets.reduce((hidden, [pattern, replacement]) => hidden.replace(pattern, replacement), text);

/** Takes cards, invitations and people out of a record before it leaves for the telemetry service. Errors nest. */
export function hidePrivateData(record: object): void {
  for (const [key, value] of Object.entries(record) as [string, unknown][]) {
    if (typeof value === 'string') Object.assign(record, { [key]: withoutSecrets(value) });
    else if (typeof value === 'object' && value) hidePrivateData(value);
  }
}
