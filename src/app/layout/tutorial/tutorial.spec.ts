/*
 * Mounts TutorialComponent with real reducers and a real router over a fake HTTP backend. The
 * tests sign a user in, navigate and press buttons, then read the rendered text, the classes on
 * the body, the store and local storage. Three tours are put into the store before each test, two
 * for the home page and one for the orders page.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideStore, Store } from '@ngrx/store';
import { type CurrentUser, UserType } from '#app/api/security/types';
import type { Tutorial, TutorialPage } from '#app/api/tutorials/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { selectOrders } from '#app/order-history/index';
import { slicesOf } from '#app/core/store/area-features';
import { cartFeatures } from '#app/cart/features';
import { orderHistoryFeatures } from '#app/order-history/features';
import { showTutorialWithId, tutorialsFetched } from '../tutorials/actions';
import { tutorialsReducer } from '../tutorials/reducer';
import { TutorialComponent } from './tutorial';

/**
 * The routes need some component; what matters to the tests is the `tutorialPageName` in their
 * data.
 */
@Component({ template: '' })
class Page {}

/**
 * Each anchor becomes one step whose title repeats it, so the text tells which step is showing.
 */
const tour = (id: number, page: TutorialPage, ...anchors: string[]): Tutorial => ({
  id,
  page,
  title: `Tour ${id}`,
  description: '',
  frequency: 'first-sign-in',
  steps: anchors.map((anchor) => ({ anchor, title: `Step ${anchor}`, description: '' })),
});

describe('TutorialComponent', () => {
  let fixture: ComponentFixture<TutorialComponent>;
  let store: Store;
  const text = () => fixture.nativeElement.textContent as string;
  // A missing entry counts as an empty list.
  const completed = () =>
    (JSON.parse(localStorage.getItem('kav-tutorials') ?? '[]') as { id: number }[]).map(({ id }) => id);

  // Takes the first button that contains the text. If there is none, nothing is clicked and no
  // error is thrown, so a wrong name shows up only in the expectations that follow.
  async function press(name: string) {
    const buttons: HTMLElement[] = [...fixture.nativeElement.querySelectorAll('button')];
    buttons.find((button) => button.textContent?.includes(name))?.click();
    await fixture.whenStable();
  }

  // The user is in the store before the navigation starts. Only the fields given here are filled,
  // hence the cast.
  async function open(url: string, userType: UserType = UserType.Customer, isTutorialHide = false) {
    const user = { id: 'u', userType, contact: { isTutorialHide } } as CurrentUser;
    store.dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
    await TestBed.inject(Router).navigateByUrl(url);
    await fixture.whenStable();
  }

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideRouter([
          { path: 'home', component: Page, data: { tutorialPageName: 'home' } },
          { path: 'orders', component: Page, data: { tutorialPageName: 'previous-orders' } },
          { path: 'cart', component: Page },
        ]),
        provideStore({
          auth: authReducer,
          ...slicesOf(cartFeatures, orderHistoryFeatures),
          tutorials: tutorialsReducer,
        }),
      ],
    });
    store = TestBed.inject(Store);
    fixture = TestBed.createComponent(TutorialComponent);
    store.dispatch(
      tutorialsFetched([
        tour(1, 'home', 'logo', 'notifications'),
        tour(2, 'home', 'logo'),
        tour(3, 'previous-orders', 'first-order'),
      ]),
    );
  });

  it('walks through the steps, records the tutorial with the last one, and offers no more after it', async () => {
    await open('/home');
    expect(text()).toContain('Tour 1');
    await press('yes');
    // While a step is showing, the body carries a class with the name of its anchor.
    expect([text(), document.body.className]).toEqual([
      expect.stringContaining('Step logo'),
      'demo demo--logo',
    ]);
    expect(completed()).toEqual([]);
    await press('forward');
    // Tour 1 has two steps and is recorded on reaching the second, before `done` is pressed.
    expect([text(), completed()]).toEqual([expect.stringContaining('Step notifications'), [1]]);

    await press('done');
    // `expectOne` also proves that `done` sent exactly one such request. Once it is answered the
    // window is gone, although tour 2 for the same page was never shown.
    TestBed.inject(HttpTestingController).expectOne('/storefrontapi/kav/security/HideTutorial').flush('true');
    await fixture.whenStable();
    expect([fixture.nativeElement.querySelector('.tutor'), document.body.className]).toEqual([null, '']);
    // Tour 3 has not been seen yet, so it is the user's `isTutorialHide` that keeps it away.
    await open('/orders', UserType.Customer, true);
    expect(text()).not.toContain('Tour');
  });

  it('shows a demo order where there is none, and takes it away with the page', async () => {
    await open('/orders');
    await press('yes');
    // No orders were loaded, so the number can only come from the demo order.
    expect(
      store
        .selectSignal(selectOrders)()
        .map(({ number }) => number),
    ).toEqual(['CO210209-00001']);
    // This route has no `tutorialPageName`, which ends the running tour and clears the body
    // classes.
    await open('/cart');
    expect([text(), document.body.className]).toEqual(['', '']);
  });

  it('offers a tutorial on request, even to those who want none, but only to people who order', async () => {
    await open('/home', UserType.Customer, true);
    // Asking by id outweighs `isTutorialHide`, and tour 2 appears although tour 1 comes first for
    // this page.
    store.dispatch(showTutorialWithId(2));
    await fixture.whenStable();
    expect(text()).toContain('Tour 2');
    // For a distributor the same page renders nothing at all.
    await open('/home', UserType.Distributor);
    expect(text()).toBe('');
  });
});
