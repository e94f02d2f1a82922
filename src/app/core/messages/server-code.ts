/** Among the reasons of a refusal, codes stand beside texts for people. */
export const isServerCode = (reason: string): boolean => /^\w+\.?$/.test(reason);
