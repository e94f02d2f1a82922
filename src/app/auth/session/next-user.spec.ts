import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { Deployment } from '#app/core/config/deployment';
import { settingsReducer } from '#app/core/settings/reducer';
import { RememberedAccount } from '../sign-in/remembered-account';
import { NextUser } from './next-user';

describe('NextUser', () => {
  let nextUser: NextUser;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideStore({ settings: settingsReducer }),
        { provide: Deployment, useValue: { read: async () => ({}) } },
      ],
    });
    nextUser = TestBed.inject(NextUser);
  });

  it('finds unsent changes of his own, but never those of another one', () => {
    nextUser.takeOver('u-1');
    localStorage.setItem('products_buffer', '{"pending":[]}');
    nextUser.takeOver('u-1');
    expect(localStorage.getItem('products_buffer')).toBe('{"pending":[]}');
    nextUser.takeOver('u-2');
    expect(localStorage.getItem('products_buffer')).toBeNull();
    expect(localStorage.getItem('userId')).toBe('u-2');
  });

  it.each([
    ['finds his own account in the sign-in form', 'u-1', false, 'ann'],
    ['finds none of a user whose session has run out', 'u-2', false, ''],
    ['finds none of a user who has signed out', null, false, ''],
    ['finds what he has given there himself', null, true, 'ann'],
    ['finds it also after the session of another one', 'u-2', true, 'ann'],
  ])('%s', async (_, lastUser, isGiven, found) => {
    const account = TestBed.inject(RememberedAccount);
    const signInWithPassword = () => account.remember({ userName: 'ann', password: '' });
    await signInWithPassword();
    nextUser.takeOver(lastUser ?? 'u-2');
    if (!lastUser) localStorage.removeItem('userId');
    if (isGiven) await signInWithPassword();
    // Each tab does it.
    nextUser.takeOver('u-1');
    nextUser.takeOver('u-1');
    expect((await account.restore()).userName).toBe(found);
  });
});
