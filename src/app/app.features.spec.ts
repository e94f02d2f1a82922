import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { ScannedActionsSubject } from '@ngrx/store';
import { settingsLanguageSaved } from '#app/core/settings/actions';
import { layoutFeatures } from '#app/layout/features';
import { profileFeatures } from '#app/profile/features';
import { loyaltyFeatures } from '#app/loyalty/features';
import { startStore } from '../testing/store-test-bed';

it('reads anew what the server has worded when the account has another language', () => {
  const areas = [layoutFeatures, loyaltyFeatures, profileFeatures];
  const { store } = startStore(provideEffects(...areas.flatMap(({ effects }) => effects)));
  const types: string[] = [];
  TestBed.inject(ScannedActionsSubject).subscribe(({ type }) => types.push(type));
  store.dispatch(settingsLanguageSaved());
  expect(types).toEqual(
    expect.arrayContaining(['TUTORIALS_PENDING', 'FEEDBACK_TOPICS_PENDING', 'LOYALTY_BANNERS_PENDING']),
  );
});
