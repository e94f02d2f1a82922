/*
 * Checks which values remain in the list for a country, and that the choice rests on the English
 * titles even when another language is shown. Each case puts widget sets into the store, renders
 * `BrandValues` with one widget and compares the bold titles, in order.
 */
import { TestBed } from '@angular/core/testing';
import { type HomePageWidget, type HomePageWidgetSet, HomePageWidgetType } from '#app/api/cms/types';
import {
  type ConfigurationName,
  OPCO_CONFIGURATION,
  opcoConfiguration,
} from '#app/core/config/opco-configuration';
import { startStore } from '../../../../testing/store-test-bed';
import { BrandValues } from './brand-values';

const widgetOf = (...titles: string[]): HomePageWidget => ({
  type: HomePageWidgetType.BrandValues,
  tiles: titles.map((title) => ({ title, linkText: title })),
});
const english = widgetOf('Feedback', 'Amazing value', 'Safe online payment');
const french = widgetOf('Votre avis', 'Petits prix', 'Paiement en ligne sécurisé');
const burmese = widgetOf('အကြံပြုချက်', 'တန်ဖိုးရှိသော', 'လုံခြုံသော ငွေပေးချေမှု');

describe('BrandValues', () => {
  // The columns are the country, a label, the widget shown, the widgets in the store and the
  // titles expected. In NC the French list loses its third title because the English one at that
  // place is left out. `French alone` has no English set to compare with, so its own titles are
  // checked and all three stay.
  it.each<[ConfigurationName, string, HomePageWidget, HomePageWidget[], string[]]>([
    ['NC', 'English', english, [french, english], ['Feedback', 'Amazing value']],
    ['NC', 'French', french, [french, english], ['Votre avis', 'Petits prix']],
    ['MM', 'Burmese', burmese, [burmese, english], ['အကြံပြုချက်']],
    ['NC', 'French alone', french, [french], ['Votre avis', 'Petits prix', 'Paiement en ligne sécurisé']],
    ['MM', 'English that no other language has', english, [], ['Feedback']],
    ['VN', 'English', english, [english], ['Feedback', 'Amazing value', 'Safe online payment']],
  ])('promises in %s what the country keeps, in %s', async (country, _, widgetData, written, shown) => {
    const { store } = startStore({
      provide: OPCO_CONFIGURATION,
      useValue: { ...opcoConfiguration, currentConfigurationName: country },
    });
    // Compared by identity: the `english` constant itself becomes the `en-US` set, and all others
    // share a placeholder language.
    const payload: HomePageWidgetSet[] = written.map((widget) => ({
      language: widget === english ? 'en-US' : 'xx-XX',
      widgets: [widget],
    }));
    store.dispatch({ type: 'WIDGETS_FETCHED', payload });
    const fixture = TestBed.createComponent(BrandValues);
    fixture.componentRef.setInput('widgetData', widgetData);
    await fixture.whenStable();
    const titles = (fixture.nativeElement as HTMLElement).querySelectorAll('li b');
    expect([...titles].map(({ textContent }) => textContent)).toEqual(shown);
  });
});
