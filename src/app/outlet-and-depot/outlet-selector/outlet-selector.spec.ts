import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideStore, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { CurrentUser } from '#app/api/security/types';
import { authUserEdit } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { AlertService } from '#app/core/messages/alert-service';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { settingsReducer } from '#app/core/settings/reducer';
import { keepOutletInAddress } from './outlet-in-address';
import { OutletSelector } from './outlet-selector';

const barOne = { id: 'out-1', name: 'Bar One', outerId: '1001', semId: 'sem-1' };
const barTwo = { id: 'out-2', name: 'Bar Two', outerId: '1002', semId: 'sem-2' };

describe('OutletSelector', () => {
  let http: HttpTestingController;
  const loadOutlet = vi.fn();

  beforeEach(() => {
    loadOutlet.mockReset();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({ auth: authReducer, settings: settingsReducer }),
        { provide: UserDataLoader, useValue: { loadOutlet } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
  });

  async function open(inputs: Record<string, unknown> = {}) {
    const fixture = TestBed.createComponent(OutletSelector);
    fixture.componentRef.setInput('userOutlets', { currentOutlet: barOne, outlets: [barOne, barTwo] });
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
    return fixture;
  }
  const shown = (fixture: ComponentFixture<OutletSelector>) =>
    fixture.nativeElement.querySelector('.outlets__name').textContent;
  async function pick(fixture: ComponentFixture<OutletSelector>, name: string) {
    if (!fixture.nativeElement.querySelector('.outlets__panel')) {
      fixture.nativeElement.querySelector('.outlets__selected').click();
      await fixture.whenStable();
    }
    const items: HTMLElement[] = [...fixture.nativeElement.querySelectorAll('.outlets__item')];
    items.find((item) => item.textContent?.includes(name))?.click();
    await fixture.whenStable();
  }

  it('keeps the outlet until the server has switched, and says when it has not', async () => {
    const fixture = await open();
    const error = vi.spyOn(TestBed.inject(AlertService), 'say');
    await pick(fixture, 'Bar Two');
    http.expectOne('/storefrontapi/kav/outlets/current/out-2').flush(null, { status: 400, statusText: 'No' });
    await fixture.whenStable();
    expect([shown(fixture), error.mock.calls.length, loadOutlet.mock.calls.length]).toEqual([
      'Bar One',
      1,
      0,
    ]);

    expect(fixture.nativeElement.querySelector('.outlets__panel')).not.toBeNull();
    await pick(fixture, 'Bar Two');
    http.expectOne('/storefrontapi/kav/outlets/current/out-2').flush({});
    await fixture.whenStable();
    expect(fixture.nativeElement.querySelector('.outlets__panel')).toBeNull();
    expect(loadOutlet).toHaveBeenCalledOnce();
  });

  it('finds an outlet by the street that tells it from another one of its name', async () => {
    const outlets = ['Nábřežní 4', 'Mlýnská 7'].map((line1, index) => ({
      id: `out-${index}`,
      name: 'U Lva',
      addresses: [{ line1 }],
    }));
    TestBed.inject(Store).dispatch(authUserEdit({ contact: { outlets } } as CurrentUser));
    const fixture = await open({ userOutlets: { currentOutlet: outlets[0], outlets } });
    expect(shown(fixture)).toBe('U Lva');
    expect(fixture.nativeElement.querySelector('.outlets__detail').textContent).toBe('Nábřežní 4');
    fixture.nativeElement.querySelector('.outlets__selected').click();
    await fixture.whenStable();
    const search = async (text: string) => {
      const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
      field.value = text;
      field.dispatchEvent(new Event('input'));
      await fixture.whenStable();
      return fixture.nativeElement.querySelector('.outlets__panel').textContent.replace(/\s+/g, ' ').trim();
    };
    expect(await search('mlyn ')).toBe('U Lva Mlýnská 7');
    expect(await search('U ')).toBe('U Lva Nábřežní 4 U Lva Mlýnská 7');
    expect(await search('grand')).toBe('shared.outlet-selector-not-found');
  });

  it('stays open while Safari focuses the page around a pressed outlet, and closes for the next button', async () => {
    const fixture = await open();
    const next = document.createElement('button');
    const page = document.createElement('main');
    page.tabIndex = -1;
    page.append(fixture.nativeElement, next);
    document.body.append(page);
    const isOpen = async () => {
      await fixture.whenStable();
      return Boolean(fixture.nativeElement.querySelector('.outlets__panel'));
    };
    fixture.nativeElement.querySelector('.outlets__selected').click();
    await fixture.whenStable();
    const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
    field.focus();
    page.focus();
    expect(await isOpen()).toBe(true);
    field.focus();
    next.focus();
    expect(await isOpen()).toBe(false);
    page.remove();
  });

  it('follows a link to an outlet only until the user chooses another one', async () => {
    localStorage.setItem('current_outlet_sem_id', 'sem-2');
    const fixture = await open();
    http.expectOne('/storefrontapi/kav/outlets/current/out-2').flush({});
    await fixture.whenStable();

    const next = await open({ userOutlets: { currentOutlet: barTwo, outlets: [barOne, barTwo] } });
    await pick(next, 'Bar One');
    http.expectOne('/storefrontapi/kav/outlets/current/out-1').flush({});
    await open();
    http.verify();
    expect(localStorage.getItem('current_outlet_sem_id')).toBeNull();
  });

  it.each([
    ['another outlet', 'sem-2', 'sem-2'],
    ['the present outlet', 'sem-1', null],
  ])('hears of a link to %s that led to a page without it', async (_, semId, kept) => {
    TestBed.inject(Store).dispatch(authUserEdit({ contact: { outlet: barOne } } as CurrentUser));
    await TestBed.inject(Router).navigateByUrl(`/?semId=${semId}`);
    TestBed.runInInjectionContext(keepOutletInAddress);
    expect(localStorage.getItem('current_outlet_sem_id')).toBe(kept);
  });

  it('only reports the choice of a filter, which begins with all outlets', async () => {
    const fixture = await open({ mode: 'filter' });
    const chosen: string[] = [];
    fixture.componentInstance.setSelectedOutlet.subscribe(({ id }) => chosen.push(id));
    await pick(fixture, 'Bar One');
    await pick(fixture, 'shared.outlet-selector-all');
    expect(chosen).toEqual(['out-1', 'all']);
    http.verify();
  });

  it('names all outlets in the language that is chosen later, and keeps a choice', async () => {
    const fixture = await open({ mode: 'filter' });
    const texts = TestBed.inject(TranslateService);
    const speak = async (all: string) => {
      texts.setTranslation('en', { shared: { 'outlet-selector-all': all } });
      await fixture.whenStable();
    };
    await speak('Všechny provozovny');
    expect(shown(fixture)).toBe('Všechny provozovny');
    await pick(fixture, 'Bar One');
    await speak('All outlets');
    expect(shown(fixture)).toBe('Bar One');
  });
});
