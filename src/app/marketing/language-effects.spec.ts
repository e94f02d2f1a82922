import { provideEffects } from '@ngrx/effects';
import { settingsLanguageSaved } from '#app/core/settings/actions';
import { slicesOf } from '#app/core/store/area-features';
import { startStore } from '../../testing/store-test-bed';
import { carouselsFetched } from './carousels/actions';
import { CarouselsEffects } from './carousels/effects';
import { marketingFeatures } from './features';
import { LanguageEffects } from './language-effects';

it('reads anew in another language what has been read, and nothing else', () => {
  const { http, store } = startStore(
    slicesOf(marketingFeatures),
    provideEffects(CarouselsEffects, LanguageEffects),
  );
  store.dispatch(settingsLanguageSaved());
  http.verify();
  store.dispatch(carouselsFetched([]));
  store.dispatch(settingsLanguageSaved());
  http.expectOne('/storefrontapi/kav/marketing/carousel-banners');
});
