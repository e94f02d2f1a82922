/*
 * Checks when the terms are asked for and what the two answers lead to. `open` prepares the store
 * and creates a page that asks for the terms, and beside it the dialog itself, so that its buttons
 * can be pressed. The two meet in the store: the page opens and closes the modal there, and
 * `isAsked` reads it.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { selectOpenModals } from '#app/ui/modals/store/index';
import { settingsWith } from '../../../testing/settings-with';
import { read, startStore } from '../../../testing/store-test-bed';
import { askForRewardTerms } from './ask-for-terms';
import { RewardsTermsModal } from './rewards-terms-modal';

/**
 * The least that can call `askForRewardTerms`, which needs the injection context of a constructor.
 */
@Component({ template: '' })
class Page {
  constructor() {
    askForRewardTerms();
  }
}

describe('the terms of the rewards', () => {
  // Counts any open modal, which is enough as nothing else is opened here.
  const isAsked = () => read(selectOpenModals).length > 0;

  function open(isRewardTermsAccepted: boolean, ...features: FeatureName[]) {
    const { store, http } = startStore();
    store.dispatch(settingsFetched(settingsWith(...features)));
    // Holds just the fields that these tests need, hence the cast.
    const user = { id: 'u', contact: { isRewardTermsAccepted } } as CurrentUser;
    store.dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
    TestBed.createComponent(Page);
    const dialog = TestBed.createComponent(RewardsTermsModal);
    dialog.detectChanges();
    // Buttons go by their order in the template: 0 declines, 1 agrees.
    const press = async (index: number) => {
      (dialog.nativeElement as HTMLElement).querySelectorAll('button')[index]?.click();
      await dialog.whenStable();
    };
    return { http, press };
  }
  const { RequireRewardTermsAndConditionsToBeAccepted: required } = FeatureName;

  it('are asked for only where they are missing and wanted', () => {
    open(true, required);
    expect(isAsked()).toBe(false);
    // `open` configures the test bed anew, which is not possible once it has created something.
    // The first case has the terms accepted, the second lacks the feature that requires them.
    TestBed.resetTestingModule();
    open(false);
    expect(isAsked()).toBe(false);
  });

  it.each([
    ['go once they are accepted', 200, false],
    ['stay after a failure', 500, true],
  ])('%s', async (_, status, isLeft) => {
    const { http, press } = open(false, required);
    expect(isAsked()).toBe(true);
    await press(1);
    http.expectOne('/storefrontapi/kav/account/reward-terms').flush({}, { status, statusText: 'Answered' });
    // Lets work that the answer has set off finish before the modals are read.
    await new Promise((done) => setTimeout(done));
    expect(isAsked()).toBe(isLeft);
  });

  it('lead home when declined', async () => {
    const { press } = open(false, required);
    // Spied on after `open`, so that it is the router the dialog already has. The spy still calls
    // the real method.
    const leave = vi.spyOn(TestBed.inject(Router), 'navigateByUrl');
    await press(0);
    expect([isAsked(), leave.mock.lastCall?.[0]]).toEqual([false, '/']);
  });
});
