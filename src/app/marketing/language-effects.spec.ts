/*
 * Checks, with carousels alone, that a saved language asks again only for content already fetched:
 * the first save finds nothing read and must send no request, the second follows a fetch and must
 * send one.
 */
import { provideEffects } from '@ngrx/effects';
import { settingsLanguageSaved } from '#app/core/settings/actions';
import { startStore } from '../../testing/store-test-bed';
import { carouselsFetched } from './carousels/actions';
import { CarouselsEffects } from './carousels/effects';
import { LanguageEffects } from './language-effects';

it('reads anew in another language what has been read, and nothing else', () => {
  const { http, store } = startStore(provideEffects(CarouselsEffects, LanguageEffects));
  store.dispatch(settingsLanguageSaved());
  http.verify();
  store.dispatch(carouselsFetched([]));
  store.dispatch(settingsLanguageSaved());
  http.expectOne('/storefrontapi/kav/marketing/carousel-banners');
});
