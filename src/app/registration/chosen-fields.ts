import { inNameOrder } from '#app/core/language/names-and-places';
import type { OutletField } from './outlet-fields';

/** Those that a country asks for, with the names of a person in the order of the language. */
export function chosenFields(fields: readonly OutletField[], names: readonly string[]): OutletField[] {
  const chosen = fields.filter(({ name }) => names.includes(name));
  const [first, last] = ['FirstName', 'LastName'].map((end) => chosen.find(({ name }) => name.endsWith(end)));
  if (!first || !last) return chosen;
  const [one, other] = inNameOrder(first, last);
  const places = new Map([
    [first, one],
    [last, other],
  ]);
  return chosen.map((field) => places.get(field) ?? field);
}
