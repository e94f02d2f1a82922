/*
 * Translates a key press into the day it leads to, without changing any state; the caller decides
 * whether to go there, and null tells it to leave the key alone.
 */
import { addDays, addMonths, addYears, Day, endOfWeek, startOfDay, startOfWeek } from 'date-fns';

/** The day to which a key leads from another one; none for keys that don't move. */
export function dayAfterKey(
  { key, shiftKey }: Pick<KeyboardEvent, 'key' | 'shiftKey'>,
  day: Date,
  firstDayOfWeek: number,
  isRightToLeft: boolean,
): Date | null {
  const weekStartsOn = firstDayOfWeek as Day;
  const onward = isRightToLeft ? -1 : 1;
  // Shift turns a page step from a month into a year. Days missing in the target month become its
  // last: 31 January leads to the end of February.
  const skip = shiftKey ? addYears : addMonths;
  switch (key) {
    case 'ArrowRight':
      return addDays(day, onward);
    case 'ArrowLeft':
      return addDays(day, -onward);
    case 'ArrowDown':
      return addDays(day, 7);
    case 'ArrowUp':
      return addDays(day, -7);
    case 'Home':
      return startOfWeek(day, { weekStartsOn });
    case 'End':
      // `endOfWeek` is the last millisecond of the week, so it is brought back to midnight.
      return startOfDay(endOfWeek(day, { weekStartsOn }));
    case 'PageDown':
      return skip(day, 1);
    case 'PageUp':
      return skip(day, -1);
    default:
      return null;
  }
}
