const minute = 60_000;
/** Deliveries are announced with some time to spare. */
const spare = 45;

/** How long after the message the delivery is expected, in half hours once it is more than one. */
export function arrivalText(arrival: string, messageDate: string): string {
  const minutes = Math.round((Date.parse(arrival) - Date.parse(messageDate)) / minute) + spare;
  if (!(minutes >= 0)) return '';
  if (minutes < 60) return `${minutes} min`;
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60];
  if (rest > 30) return `${hours + 1} hr`;
  return rest ? `${hours} hr 30 min` : `${hours} hr`;
}
