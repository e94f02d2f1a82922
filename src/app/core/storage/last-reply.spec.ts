/*
 * Checks when a kept reply replaces a failed request and when the failure stands, and that a reply
 * too large to keep leaves no older one behind.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { lastValueFrom, of, throwError } from 'rxjs';
import { offlineSince } from '#app/core/settings/app-mode';
import { withLastReply } from './last-reply';

const fail = (status: number) => throwError(() => new HttpErrorResponse({ status }));
const read = (request = of(['now'])) => lastValueFrom(request.pipe(withLastReply('last-centers')));

describe('the last reply', () => {
  // Each test starts with `['before']` already kept.
  beforeEach(() => read(of(['before'])));

  it('stands in for the server while the user works offline, also where the browser sees a network', async () => {
    await expect(read(fail(0))).rejects.toMatchObject({ status: 0 });
    localStorage.setItem('mode', JSON.stringify(offlineSince(0)));
    await expect(read(fail(0))).resolves.toEqual(['before']);
    await expect(read()).resolves.toEqual(['now']);
    // The successful read just above has replaced the kept reply, hence `now`. The 403 below is
    // the server's own answer and stands even offline.
    await expect(read(fail(504))).resolves.toEqual(['now']);
    await expect(read(fail(403))).rejects.toMatchObject({ status: 403 });
  });

  // The reply takes 7 characters and would fit into 1000, but it is first tried with 100,000 more,
  // so both rows fail and the old reply is removed.
  it.each([0, 1000])('makes way where the browser has room for %i characters', async (left) => {
    const { setItem } = Storage.prototype;
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
      if (value.length > left) throw new DOMException('Full', 'QuotaExceededError');
      setItem.call(this, key, value);
    });
    await expect(read()).resolves.toEqual(['now']);
    vi.restoreAllMocks();
    expect(localStorage.getItem('last-centers')).toBeNull();
  });
});
