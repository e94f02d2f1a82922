import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { TokenLink } from './token-link';

describe('TokenLink', () => {
  function open(address: string): TokenLink {
    TestBed.resetTestingModule();
    TestBed.inject(Location).replaceState(address);
    return TestBed.inject(TokenLink);
  }
  const address = () => TestBed.inject(Location).path();

  it('takes the token out of the address, and has it after a reload until it has served', () => {
    const page = '/account/reset-password';
    expect(open(`${page}?userId=u1&token=t%2B1`).queryOf(page)).toEqual({ userId: 'u1', token: 't+1' });
    expect(address()).toBe(page);
    const link = open(page);
    expect([link.queryOf(page)?.['token'], link.queryOf('/account/activate')]).toEqual(['t+1', null]);
    link.forget();
    expect(link.queryOf(page)).toBeNull();
  });

  it('leaves other addresses alone', () => {
    open('/account/sign-in?returnUrl=%2Fcart');
    expect(address()).toBe('/account/sign-in?returnUrl=%2Fcart');
  });
});
