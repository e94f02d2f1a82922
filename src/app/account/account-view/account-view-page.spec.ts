/*
 * Renders the account view against a fake HTTP backend, where the tests answer the invoice
 * requests themselves. Creating the component already sends the first request, because its
 * constructor starts the list, so that one has to be answered before another can be expected. The
 * last cases need no page and call the outlet choice directly.
 */
import { TestBed } from '@angular/core/testing';
import type { CurrencyFormat } from '#app/api/settings/types';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { startStore } from '../../../testing/store-test-bed';
import { AccountViewPage } from './account-view-page';
import { outletChoice } from './invoice-search';

const criteria = { startDate: '', endDate: '', pageSize: 50, pageNumber: 1 };

describe('the account view', () => {
  it('asks for what was searched, also after an answer without invoices', async () => {
    const { http } = startStore();
    const fixture = TestBed.createComponent(AccountViewPage);
    const element = fixture.nativeElement as HTMLElement;
    // Fails unless exactly one such request is open, so it also proves that a search is not sent
    // twice.
    const next = () => http.expectOne(({ url }) => url.endsWith('/get-user-invoices'));
    await fixture.whenStable();
    // Without `results` the page shows no rows and keeps no reply, yet the search must go on
    // working.
    next().flush({ totalCount: 0 });
    await fixture.whenStable();
    const field = element.querySelector<HTMLInputElement>('[role=search] input');
    if (field) field.value = 'bar one';
    // Setting `value` from code fires no event, and the form control takes over the text only when
    // it hears `input`.
    field?.dispatchEvent(new Event('input'));
    element.querySelector<HTMLButtonElement>('[role=search] [type=submit]')?.click();
    expect(next().request.body).toMatchObject({ outletNameOrPoOrDocumentNumber: 'bar one' });
  });

  it('writes amounts as the country does, and what is no number as it came', async () => {
    const { http, store } = startStore();
    const currencyFormat: CurrencyFormat = {
      format: 'n $',
      currencySymbol: '€',
      decimalDigits: 2,
      showDecimalDigits: true,
      decimalSeparator: ',',
      groupSeparator: '.',
      groupSize: 3,
    };
    store.dispatch(settingsStoreFetched([{ id: '', settings: { currencyFormat } }]));
    const fixture = TestBed.createComponent(AccountViewPage);
    // One amount of each kind: a number, a number written as text, and words that cannot be
    // formatted.
    const results = [1234.5, '-20', 'in dispute'].map((amount, index) => ({
      documentType: 'Invoice',
      status: 'Open',
      documentNumber: `F-${index}`,
      amount,
    }));
    http.expectOne(({ url }) => url.endsWith('/get-user-invoices')).flush({ results, totalCount: 3 });
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    // The no-break space before the symbol becomes a plain one, so that the expected texts can be
    // typed as usual.
    const amounts = [...element.querySelectorAll('tbody tr td:nth-child(7)')].map((cell) =>
      cell.textContent?.trim().replace('\u00a0', ' '),
    );
    expect(amounts).toEqual(['1.234,50 €', '-20,00 €', 'in dispute']);
  });

  it('lists every instalment of an invoice, on whichever page it comes', async () => {
    const { http } = startStore();
    const fixture = TestBed.createComponent(AccountViewPage);
    const instalment = (dueDate: string) => ({ documentType: 'Invoice', documentNumber: 'F-1', dueDate });
    const answer = (...results: object[]) =>
      http.expectOne(({ url }) => url.endsWith('/get-user-invoices')).flush({ results, totalCount: 51 });
    answer(instalment('2026-01-01'));
    // Brackets reach a protected member, which TypeScript refuses with a dot.
    fixture.componentInstance['list'].next();
    // The January instalment comes a second time, February's is new: three rows received, two
    // kept, since the due date is part of a row's identity.
    answer(instalment('2026-01-01'), instalment('2026-02-01'));
    expect(fixture.componentInstance['list'].rows()).toHaveLength(2);
  });

  it.each([
    ['the only outlet', undefined, ['Bar']],
    ['the chosen outlet, and the way back to all', 'Bar', ['account.account-view.all-outlets', 'Bar']],
  ])('offers %s when the server names one', (_, outletName, names) => {
    // The keys stand for their own texts, so no translations have to be loaded.
    const choice = outletChoice((key) => key, ['Bar'], outletName);
    expect(choice.items.map(({ name }) => name)).toEqual(names);
    expect(choice.read({ ...criteria, outletName })).toBe('Bar');
  });
});
