import { format } from 'date-fns';

/** Months count from 0. */
export const startOfMonthDate = (year: number, month: number): Date => new Date(year, month, 1);

export const endOfMonthDate = (year: number, month: number): Date => new Date(year, month + 1, 0, 23, 59, 59);

/** What the user's clock shows, without a zone. */
export const toLocalIsoString = (date: Date): string => format(date, "yyyy-MM-dd'T'HH:mm:ss.SSS");
