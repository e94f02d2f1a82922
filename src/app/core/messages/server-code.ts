/** Among the reasons of a refusal, codes stand beside texts for people. Some have an empty text. */
export const isServerCode = (reason: string): boolean => /^\w*\.?$/.test(reason);
