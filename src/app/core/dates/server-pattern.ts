/** The server writes weekdays as "ddd" and "dddd"; its other letters mean the same here. */
export const toUnicodePattern = (serverFormat: string): string =>
  serverFormat.replace(/\bd{3,4}\b/g, (weekday) => 'E'.repeat(weekday.length));
