/*
 * Drives the language select with a fake `LanguageSwitch` whose change ends only when the test
 * says so. It can thus look at the field both while a change is under way and after it has ended
 * without a new language in the store.
 */
import { TestBed } from '@angular/core/testing';
import { LanguageSwitch } from '#app/core/language/language-switch';
import { settingsFetched, settingsLanguageChange } from '#app/core/settings/actions';
import { initialSettingsState } from '#app/core/settings/state';
import { startStore } from '../../../testing/store-test-bed';
import { LangSelectComponent } from './lang-select';

it('asks for the chosen language, with a reload where the page wants it, and shows the one in use', async () => {
  const czech = { code: 'cs-CZ', name: 'Čeština', isRightToLeft: false };
  const arabic = { code: 'ar-EG', name: 'العربية', isRightToLeft: true };
  // Replaced by the promise's own `done` once `changeTo` is called, so it must not be called
  // before the click.
  let settle = (): void => undefined;
  const changeTo = vi.fn(() => new Promise<void>((done) => (settle = done)));
  const { store } = startStore({
    provide: LanguageSwitch,
    useValue: { changeTo },
  });
  store.dispatch(settingsFetched({ ...initialSettingsState.data, availableLanguages: [czech, arabic] }));
  // Nothing dispatches Arabic later, so Czech remains the language in use throughout.
  store.dispatch(settingsLanguageChange(czech));

  const fixture = TestBed.createComponent(LangSelectComponent);
  fixture.componentRef.setInput('reloadLocation', true);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const field = element.querySelector<HTMLButtonElement>('[role=combobox]');
  expect(field?.textContent).toContain('Čeština');

  field?.click();
  await fixture.whenStable();
  element.querySelectorAll<HTMLElement>('[role=option]')[1]?.click();
  expect(changeTo).toHaveBeenCalledWith(arabic, { reload: true });
  await fixture.whenStable();
  expect(field?.textContent).toContain('العربية');
  // Its texts have not come.
  settle();
  // The component goes on only after the awaited promise has settled, and the field has to render
  // again, hence the retries.
  await vi.waitFor(() => expect(field?.textContent).toContain('Čeština'));
});
