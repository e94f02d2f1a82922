import { inject, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, map, Observable, of, switchMap, tap } from 'rxjs';
import { PopService } from '#app/api/payment-provider/client';
import type { KnownCard, SavedCard, SavedCardTokens } from '#app/api/payment-provider/types';
import type { Outlet } from '#app/api/security/types';
import { getCustomerTokens, selectCartSavedCardTokens } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { forgetCard, keepCard, keepOnlyCardsOf } from './card-keys';

/** The outlet's cards at the provider, and the one that the next order is charged to. */
@Service()
export class SavedCards {
  private readonly popService = inject(PopService);
  private readonly store = inject(Store);

  readonly all = this.store.selectSignal(selectCartSavedCardTokens);
  /** The outlet as the provider's customer; without one it cannot pay by card. */
  readonly customerId = signal<string | null>(null);
  readonly current = signal<KnownCard | null>(null);
  /** It was entered a moment ago, before the page loaded anew. */
  readonly hasNewCard = signal(false);

  /** By the id of the outlet. The signed-in user was read before there were any. */
  private readonly newCustomers = new Map<string, string>();

  /** Never fails: who cannot pay by card can still pay in cash. */
  load({ id: outletId, popCustomerId }: Outlet): Observable<unknown> {
    const customerId = popCustomerId ?? this.newCustomers.get(outletId) ?? null;
    keepOnlyCardsOf(customerId);
    this.customerId.set(customerId);
    this.current.set(null);
    this.hasNewCard.set(false);
    return (customerId ? of(customerId) : this.becomeCustomer(outletId)).pipe(
      tap((id) => this.customerId.set(id)),
      switchMap((id) => (id ? this.read(id) : of(null))),
      catchError(() => of(null)),
      switchMap(() => this.readNewCard()),
    );
  }

  /** The card that the customer sees is the one to charge, whatever another tab has chosen. False: there is none. */
  keepCurrent(): boolean {
    const card = this.current();
    if (card) keepCard(card);
    return card !== null;
  }

  makeDefault({ id }: SavedCard): Observable<unknown> {
    return this.change((customerId) => this.popService.assignCustomerToken({ customerId, tokenId: id }));
  }

  remove({ id, card }: SavedCard): Observable<unknown> {
    return this.change((customerId) =>
      this.popService.deletePopCardToken({ customerId, tokenId: id }).pipe(
        tap(({ success }) => {
          if (!success || this.current()?.card.id !== card.id) return;
          forgetCard();
          this.current.set(null);
        }),
      ),
    );
  }

  /** The provider's refusal is a failure like any other. */
  private change(request: (customerId: string) => Observable<{ success: boolean }>): Observable<unknown> {
    const customerId = this.customerId() ?? '';
    return request(customerId).pipe(
      switchMap(({ success }) => {
        if (!success) throw new Error('The card provider has refused');
        return this.read(customerId);
      }),
    );
  }

  private becomeCustomer(outletId: string): Observable<string | null> {
    return this.popService.createPopCustomer().pipe(
      map(({ success, popCustomerId }) => (success && popCustomerId) || null),
      tap((id) => {
        if (!id) return;
        this.newCustomers.set(outletId, id);
        localStorage.setItem(StorageKey.customerId, JSON.stringify(id));
      }),
    );
  }

  private read(customerId: string): Observable<SavedCardTokens> {
    return this.popService.getCustomerTokens(customerId).pipe(
      tap((saved) => {
        this.store.dispatch(getCustomerTokens(saved));
        if (localStorage.getItem(StorageKey.cardSelect)) return;
        this.current.update((card) => card ?? saved.tokens.find((token) => token.is_default) ?? null);
      }),
    );
  }

  /** One that was entered just now, or chosen on an earlier visit, goes before the default card. */
  private readNewCard(): Observable<KnownCard | null> {
    const cardId = localStorage.getItem(StorageKey.cardToken);
    if (!cardId || !this.customerId()) return of(null);
    const saved = this.all().tokens.find(({ card }) => card.id === cardId);
    return (saved ? of(saved) : this.popService.getCard(cardId)).pipe(
      tap((card) => {
        this.current.set(card);
        this.hasNewCard.set(localStorage.getItem(StorageKey.cardSelect) !== null);
        localStorage.removeItem(StorageKey.cardSelect);
      }),
      catchError(() => of(null)),
    );
  }
}
