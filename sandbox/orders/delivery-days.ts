import { addDays, format } from 'date-fns';

export const isoDay = (date: Date): string => format(date, 'yyyy-MM-dd');

/** When an order comes for which nobody asks for a day. */
export const expectedDay = (): Date => addDays(new Date(), 2);

/** The days that may be asked for, from the first possible one. */
export const deliveryDays = (first = addDays(new Date(), 1)): string[] =>
  [0, 1, 4].map((days) => isoDay(addDays(first, days)));
