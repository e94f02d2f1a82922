import { TestBed } from '@angular/core/testing';
import { startStore } from '../../../testing/store-test-bed';
import { OutletChoice } from './outlet-choice';

it('tells the server of one outlet after the other, also when one is refused', () => {
  const { http } = startStore();
  const choose = (id: string) =>
    TestBed.inject(OutletChoice)
      .choose(id)
      .subscribe({ error: () => undefined });
  const expectOnly = (id: string) => {
    const request = http.expectOne(`/storefrontapi/kav/outlets/current/${id}`);
    http.verify();
    return request;
  };
  choose('out-1');
  choose('out-2');
  expectOnly('out-1').flush(null, { status: 400, statusText: 'No' });
  expectOnly('out-2').flush({});
  choose('out-1');
  expectOnly('out-1');
});
