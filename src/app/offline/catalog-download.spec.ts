/*
 * Takes the download dialog through a failure and a second try to the end, driven by store actions
 * and one press of a button.
 */
import { TestBed } from '@angular/core/testing';
import {
  offlineCatalogError,
  offlineCatalogFetched,
  offlineCatalogPending,
} from '#app/catalog/store/actions';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { startStore } from '../../testing/store-test-bed';
import { CatalogDownload } from './catalog-download';

describe('CatalogDownload', () => {
  it('says when the products did not arrive, and fetches them again', async () => {
    // The loader is an empty object here, so no user data is fetched.
    const { store } = startStore({ provide: UserDataLoader, useValue: {} });
    const dialog = TestBed.createComponent(CatalogDownload);
    const page: HTMLElement = dialog.nativeElement;
    const shown = async () => {
      await dialog.whenStable();
      // The page shows the untranslated key, so the state can be cut out of it: a key ending in
      // 'warning.failed-title' gives 'failed'.
      const [, state] = /warning\.(\w+)-title/.exec(page.textContent) ?? [];
      return [state, page.querySelectorAll('button').length];
    };
    // Takes the first button, which after a failure is the one to try again.
    const press = () => page.querySelector('button')?.click();

    store.dispatch(offlineCatalogPending());
    expect(await shown()).toEqual(['downloading', 0]);
    store.dispatch(offlineCatalogError(new Error('no network')));
    expect(await shown()).toEqual(['failed', 2]);
    press();
    expect(await shown()).toEqual(['downloading', 0]);
    store.dispatch(offlineCatalogFetched({ data: [], withProducts: true }));
    expect(await shown()).toEqual(['downloaded', 1]);
  });
});
