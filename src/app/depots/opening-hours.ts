/*
 * Turns the hours of single days into short texts, one for each run of neighbouring days with
 * equal times. The walk goes from Sunday to Saturday whatever the order of the input, so a run
 * never joins Saturday to Sunday.
 */
import type { OperatingHours } from '#app/api/fulfillment-centers/types';
import { writeLocal } from '#app/core/dates/date-reading';
import { writeTime } from '#app/core/dates/time-of-day';

const week = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];
/**
 * 1 January 2023 was a Sunday: 'Wed' has index 3 and gives 4 January, a Wednesday.
 */
const dayName = (name: string): string => writeLocal(new Date(2023, 0, 1 + week.indexOf(name)), 'EEE');

/** Neighbouring days with the same hours in one run, as the language writes them: "Mon–Fri 9:00 AM–5:00 PM". */
export function openingHours(hours: readonly OperatingHours[] = []): string[] {
  const runs: { first: string; last: string; time: string }[] = [];
  let previous: string | undefined;
  for (const name of week) {
    const day = hours.find((entry) => entry.name === name);
    const time = day && `${clock(day.startTime)}–${clock(day.endTime)}`;
    const run = runs.at(-1);
    if (time && run && time === previous) run.last = name;
    else if (time) runs.push({ first: name, last: name, time });
    // A closed day leaves undefined here, so equal hours on Monday and Wednesday stay two runs.
    previous = time;
  }
  return runs.map(({ first, last, time }) => {
    // The set drops the repeated name of a single day: 'Sat', not 'Sat–Sat'.
    const days = [...new Set([first, last])].map(dayName).join('–');
    return `${days} ${time}`;
  });
}

function clock(time: string): string {
  const [hour = 0, minutes = 0] = time.split(':').map(Number);
  return writeTime(new Date(2023, 0, 1, hour, minutes), 'h');
}
