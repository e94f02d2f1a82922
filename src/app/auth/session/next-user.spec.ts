/*
 * Checks what one user finds in the browser after another, by calling `takeOver` in turn for ann
 * and eva and reading the storage and the cookies. The owner noted by one call decides what the
 * next one forgets, so the order of the calls is the scenario. One test compares the whole session
 * storage and needs it empty at the start.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { Deployment } from '#app/core/config/deployment';
import { StorageKey } from '#app/core/config/storage-key';
import { keptWork } from '#app/core/session/kept-work';
import { settingsReducer } from '#app/core/settings/reducer';
import { RememberedAccount } from '../sign-in/remembered-account';
import { NextUser } from './next-user';

describe('NextUser', () => {
  let nextUser: NextUser;
  const ann = { id: 'u-1', userName: 'ann' };
  const eva = { id: 'u-2', userName: 'eva' };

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
    nextUser.takeOver(ann);
    localStorage.setItem('products_buffer', '{"pending":[]}');
    document.cookie = 'KAV-Current-Outlet=out-1;path=/';
    // The owner is still `u-1`, so nothing is forgotten. The next call brings `u-2` and clears the
    // buffer and the cookie.
    nextUser.takeOver(ann);
    expect(localStorage.getItem('products_buffer')).toBe('{"pending":[]}');
    nextUser.takeOver(eva);
    expect(localStorage.getItem('products_buffer')).toBeNull();
    expect(document.cookie).not.toContain('out-1');
    expect(localStorage.getItem('userId')).toBe('u-2');
  });

  // The columns are the title, the value of `change_language` (null for no pick) and what
  // `unsaved-language` holds in the end. A pick puts both keys on the list of what `takeOver`
  // keeps.
  it.each([
    ['learns of a language that was picked on the sign-in page', '1', '1'],
    ['learns of none that the last user had picked for himself', null, null],
  ])('%s', (_, pickedHere, left) => {
    nextUser.takeOver(ann);
    localStorage.setItem('unsaved-language', '1');
    if (pickedHere) localStorage.setItem('change_language', pickedHere);
    nextUser.takeOver(eva);
    expect(localStorage.getItem('unsaved-language')).toBe(left);
  });

  it('finds nothing in a tab that hears of him after another one has', () => {
    nextUser.takeOver(ann);
    keptWork(StorageKey.unsentMessage).keep({ message: 'Ring twice' });
    // The other tab.
    localStorage.setItem('userId', 'u-2');
    // The shared owner is eva already, so only the id in the session storage still tells of ann.
    // That mismatch is what makes `takeOver` clear the tab.
    nextUser.takeOver(eva);
    expect({ ...sessionStorage }).toEqual({ userId: 'u-2' });
  });

  // After the title come the name remembered first, the last user, whether the name is given once
  // more after him, and the name found. Null stands for a sign-out: eva takes over, then her
  // `userId` is removed.
  it.each([
    ['finds his own account in the sign-in form', 'ann', ann, false, 'ann'],
    ['finds his own name after a sign-out, in whatever capitals', 'Ann', null, false, 'Ann'],
    ['finds none of a user whose session has run out', 'eva', eva, false, ''],
    ['finds none of a user who has signed out', 'eva', null, false, ''],
    ['finds what he has given there himself', '+420777123456', null, true, '+420777123456'],
    ['finds it also after the session of another one', '+420777123456', eva, true, '+420777123456'],
  ])('%s', async (_, name, lastUser, isGiven, found) => {
    const account = TestBed.inject(RememberedAccount);
    const signInWithPassword = () => account.remember({ userName: name, password: '' });
    await signInWithPassword();
    nextUser.takeOver(lastUser ?? eva);
    if (!lastUser) localStorage.removeItem('userId');
    if (isGiven) await signInWithPassword();
    // Each tab does it.
    nextUser.takeOver(ann);
    // The first call has removed `ownAccount`. Only the matching owner now stops this one from
    // forgetting a name other than `ann`, such as the phone number.
    nextUser.takeOver(ann);
    expect((await account.restore()).userName).toBe(found);
  });
});
