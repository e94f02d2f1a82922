/*
 * Sets `lang` on the root element, which the functions read anew at each call, and compares the
 * text they build with the one in the row. The language decides the order of the parts and,
 * together with their script, what stands between them.
 */
import { fullName, writeAddress } from './names-and-places';

afterEach(() => document.documentElement.removeAttribute('lang'));

// An empty part is dropped before joining, so 'Eva' gets no trailing space. In `zh` the family
// name leads either way, but the space goes only where each part holds a Han character: 'Novak
// Eva' keeps it.
it.each([
  ['en', { firstName: 'Eva', lastName: 'Novak' }, 'Eva Novak'],
  ['en', { firstName: 'Eva', lastName: '' }, 'Eva'],
  ['hu', { firstName: 'Eszter', lastName: 'Halmos' }, 'Halmos Eszter'],
  ['vi', { firstName: 'Lan', lastName: 'Nguyễn' }, 'Nguyễn Lan'],
  ['zh', { firstName: '美玲', lastName: '陈' }, '陈美玲'],
  ['zh', { firstName: 'Eva', lastName: 'Novak' }, 'Novak Eva'],
])('writes in %s the name of %o', (language, person, name) => {
  document.documentElement.lang = language;
  expect(fullName(person)).toBe(name);
});

it.each([
  ['en', { line1: 'Nábřežní 4', city: 'Praha' }, 'Nábřežní 4, Praha'],
  ['hu', { line1: 'Kikötő utca 12.', city: 'Győr' }, 'Győr, Kikötő utca 12.'],
  ['zh', { line1: '码头路12号', city: '新加坡' }, '新加坡码头路12号'],
  [
    'en',
    { line1: '12 Harbour Street', line2: 'Courtyard', city: 'Prague' },
    '12 Harbour Street, Courtyard, Prague',
  ],
  ['hu', { line1: 'Kikötő utca 12.', line2: '2. emelet', city: 'Győr' }, 'Győr, Kikötő utca 12., 2. emelet'],
  ['zh', { line1: '12 Harbour Road', city: 'Singapore' }, 'Singapore，12 Harbour Road'],
  ['ar', { line1: '١٢ شارع البحر', city: 'الإسكندرية' }, '١٢ شارع البحر، الإسكندرية'],
])('writes in %s the address %o', (language, address, text) => {
  document.documentElement.lang = language;
  expect(writeAddress(address)).toBe(text);
});
