const [wednesday, thursday, friday, saturday] = [3, 4, 5, 6];
const [justAfterNoon, endOfFriday] = [12 * 60 + 1, 17 * 60 + 1];

/** From Wednesday noon to Friday afternoon, and on Saturdays, by the clock of the device. */
export function isCutOffNear(now: Date): boolean {
  const minutes = now.getHours() * 60 + now.getMinutes() + now.getSeconds() / 60;
  switch (now.getDay()) {
    case wednesday:
      return minutes > justAfterNoon;
    case friday:
      return minutes < endOfFriday;
    default:
      return [thursday, saturday].includes(now.getDay());
  }
}
