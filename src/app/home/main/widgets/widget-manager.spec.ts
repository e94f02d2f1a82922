/*
 * Checks which widgets the home page shows and in what order, given the types that the server
 * sends and the features that are on. The real store is fed with settings, a language and widgets,
 * and the rendered elements are read back as a list of types.
 */
import { TestBed } from '@angular/core/testing';
import { type HomePageWidget, HomePageWidgetType } from '#app/api/cms/types';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsLanguageChange } from '#app/core/settings/actions';
import { widgetsFetched } from '#app/marketing/widgets/actions';
import { settingsWith } from '../../../../testing/settings-with';
import { startStore } from '../../../../testing/store-test-bed';
import { HomeWidget, WidgetManager } from './widget-manager';

const { BrandValues, PopularProducts, Tiles } = HomePageWidgetType;
/**
 * Cast past the enum, to stand for a type that the client has no component for; it has to vanish
 * without disturbing its neighbours.
 */
const unknown = 'KavWeatherWidget' as HomePageWidgetType;
/**
 * The cases turn on both features or none. With both, the products come right after the tiles, or
 * first without tiles, and are not added again when the server has sent them.
 */
const both = [FeatureName.EnableProductRecommendation, FeatureName.EnableProductRecommendationOnHomePage];

it.each<[string, FeatureName[], HomePageWidgetType[], HomePageWidgetType[]]>([
  ['what it knows, in order', [], [BrandValues, unknown, Tiles], [BrandValues, Tiles]],
  [
    'recommendations after the tiles',
    both,
    [BrandValues, Tiles, BrandValues],
    [BrandValues, Tiles, PopularProducts, BrandValues],
  ],
  ['recommendations first without tiles', both, [BrandValues], [PopularProducts, BrandValues]],
  [
    'recommendations once',
    both,
    [Tiles, BrandValues, PopularProducts],
    [Tiles, BrandValues, PopularProducts],
  ],
])('the home page shows %s', (_, features, sent, shown) => {
  // Each widget prints its type instead of loading its component. Overrides have to come before
  // the test module is instantiated, hence before `startStore`.
  TestBed.overrideComponent(HomeWidget, { set: { template: '{{ widget().type }}', imports: [] } });
  const { store } = startStore();
  store.dispatch(settingsFetched(settingsWith(...features)));
  store.dispatch(settingsLanguageChange({ code: 'cs-CZ', name: 'Čeština', isRightToLeft: false }));
  const fixture = TestBed.createComponent(WidgetManager);
  const types = () => {
    fixture.detectChanges();
    const parts = (fixture.nativeElement as HTMLElement).querySelectorAll('kav-home-widget');
    return [...parts].map(({ textContent }) => textContent);
  };
  // Before any widgets are fetched the page is empty. They are then sent under the language chosen
  // above.
  expect(types()).toEqual([]);
  store.dispatch(
    widgetsFetched([{ language: 'cs-CZ', widgets: sent.map((type): HomePageWidget => ({ type })) }]),
  );
  expect(types()).toEqual(shown);
});
