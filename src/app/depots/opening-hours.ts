import type { OperatingHours } from '#app/api/fulfillment-centers/types';

const week = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

/** Neighbouring days with the same hours in one run: "Mon-Fri 9:00 AM-5:00 PM". */
export function openingHours(hours: readonly OperatingHours[] = []): string[] {
  const runs: { first: string; last: string; time: string }[] = [];
  let previous: string | undefined;
  for (const name of week) {
    const day = hours.find((entry) => entry.name === name);
    const time = day && `${inTwelveHours(day.startTime)}-${inTwelveHours(day.endTime)}`;
    const run = runs.at(-1);
    if (time && run && time === previous) run.last = name;
    else if (time) runs.push({ first: name, last: name, time });
    previous = time;
  }
  return runs.map(({ first, last, time }) => `${first === last ? first : `${first}-${last}`} ${time}`);
}

function inTwelveHours(time: string): string {
  const [hour = '', minutes = '00'] = time.split(':');
  return `${Number(hour) % 12 || 12}:${minutes} ${Number(hour) < 12 ? 'AM' : 'PM'}`;
}
