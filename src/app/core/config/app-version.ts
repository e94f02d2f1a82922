/**
 * Holds the client's version as a constant text of three numbers.
 */
export const appVersion = '1.11.10';
