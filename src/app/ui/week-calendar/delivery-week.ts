import { addDays, getDay, set, startOfDay } from 'date-fns';

const [thursday, friday, saturday] = [4, 5, 6];

/** Orders from Thursday evening to Saturday night miss the coming week: days to add for that. */
export function checkPrefferedDeliveryDate(now: Date): number {
  const at = (hours: number, minutes: number) => set(startOfDay(now), { hours, minutes });
  const day = getDay(now);
  const isLate =
    day === friday || (day === thursday && now > at(17, 1)) || (day === saturday && now < at(23, 59));
  return isLate ? 7 : 0;
}

/** The Monday that is proposed first: always a later one, and from a Sunday not the very next day. */
export function proposeWeek(now: Date, blockedDays: number): Date {
  const day = addDays(startOfDay(now), blockedDays);
  return addDays(day, 8 - getDay(day));
}
