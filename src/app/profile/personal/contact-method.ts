/** What belongs to the user and can be proved with a code. */
export const ContactMethod = { Phone: 'Phone', Email: 'Email' } as const;

export type ContactMethod = (typeof ContactMethod)[keyof typeof ContactMethod];
