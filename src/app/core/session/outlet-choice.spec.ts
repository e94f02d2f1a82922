import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { defer, of } from 'rxjs';
import type { CurrentUser } from '#app/api/security/types';
import { authUserEdit } from '#app/core/auth-state/actions';
import { Attendance } from '#app/core/inactivity/attendance';
import { startStore } from '../../../testing/store-test-bed';
import { OutletChoice } from './outlet-choice';

const [one, two] = [{ id: 'out-1' }, { id: 'out-2' }];

describe('the outlet of this browser', () => {
  let http: HttpTestingController;
  let choice: OutletChoice;

  const expectOnly = (id: string) => {
    const request = http.expectOne(`/storefrontapi/kav/outlets/current/${id}`);
    http.verify();
    return request;
  };

  beforeEach(() => {
    vi.useFakeTimers();
    const page = startStore();
    ({ http } = page);
    page.store.dispatch(authUserEdit({ contact: { outlet: one, outlets: [one, two] } } as CurrentUser));
    choice = TestBed.inject(OutletChoice);
    choice.confirm('out-1').subscribe();
    expectOnly('out-1').flush({});
  });
  afterEach(() => vi.useRealTimers());

  it('reaches the server after the choice before it, also when that is refused', () => {
    choice.choose('out-2').subscribe({ error: () => undefined });
    choice.choose('out-1').subscribe();
    expectOnly('out-2').flush(null, { status: 400, statusText: 'No' });
    expectOnly('out-1');
  });

  it.each([
    ['is refused', 400, 'out-1'],
    ['gets no answer at first', 504, 'out-2'],
  ])('is %3$s after another choice that %1$s', (_, status, own) => {
    choice.choose('out-2').subscribe({ error: () => undefined });
    expectOnly('out-2').flush(null, { status, statusText: 'No' });
    vi.advanceTimersByTime(1000);
    http.match(() => true).forEach((again) => again.flush({}));
    expect([choice.ownId, choice.isPageBehind]).toEqual([own, own === 'out-2']);
  });

  it('is chosen again where the server works for that of another device, but not for ever', () => {
    const read = vi.fn().mockReturnValue('out-2').mockReturnValueOnce('out-2').mockReturnValueOnce('out-1');
    const reading = choice.readOwn(
      defer(() => of(read() as string)),
      (outletId) => outletId,
    );
    const [found, failed] = [vi.fn(), vi.fn()];
    reading.subscribe(found);
    expectOnly('out-1').flush({});
    vi.advanceTimersByTime(0);
    expect(found).toHaveBeenCalledExactlyOnceWith('out-1');

    reading.subscribe({ error: failed });
    while (!failed.mock.calls.length) {
      expectOnly('out-1').flush({});
      vi.advanceTimersByTime(5000);
    }
    expect(read.mock.calls.length).toBeLessThan(10);
  });

  it('is told before a request that names none, which a silent server does not keep back', () => {
    const asked = vi.fn();
    choice.atOwn(defer(() => of(asked()))).subscribe();
    expect(asked).not.toHaveBeenCalled();
    expectOnly('out-1').flush({});
    expect(asked).toHaveBeenCalledOnce();
    choice.atOwn(defer(() => of(asked()))).subscribe();
    vi.advanceTimersByTime(3000);
    expect(asked).toHaveBeenCalledTimes(2);
  });

  it('is told without a claim that somebody waits, where a page reads by itself', () => {
    const attendance = TestBed.inject(Attendance);
    const isUnasked: boolean[] = [];
    const request = defer(() => of(isUnasked.push(attendance.isUnasked)));
    attendance.readUnasked(() => choice.atOwn(request).subscribe());
    expectOnly('out-1').flush({});
    choice.atOwn(request).subscribe();
    expectOnly('out-1').flush({});
    expect(isUnasked).toEqual([true, false]);
  });

  it('is told to the server before an empty list is believed', () => {
    const lists = [[], ['out-1'], []];
    const reading = defer(() => of(lists.shift() ?? []));
    const found = vi.fn();
    const read = () => choice.readOwn(reading, ([first]) => first).subscribe(found);
    read();
    expectOnly('out-1').flush({});
    vi.advanceTimersByTime(0);
    read();
    expectOnly('out-1').flush({});
    vi.advanceTimersByTime(0);
    expect(found.mock.calls).toEqual([[['out-1']], [[]]]);
  });
});
