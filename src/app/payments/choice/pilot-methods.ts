/*
 * Loads the payment methods of pilot users and describes them as options, with the current card or
 * the reason why one cannot be chosen. load fills the signals, and options is derived from them
 * and from SavedCards, so a later change of card shows without another load. The check of the
 * phone app runs beside the requests and can bar the gateway after the list is there.
 */
import { computed, inject, Service, signal } from '@angular/core';
import { catchError, defer, EMPTY, from, map, merge, Observable, of, switchMap, tap } from 'rxjs';
import { PopService } from '#app/api/payment-provider/client';
import type { CurrentUser } from '#app/api/security/types';
import type { PaymentMethod } from '#app/api/settings/types';
import { StorageKey } from '#app/core/config/storage-key';
import { MobileAppEdition } from '#app/core/device/native-app-state';
import { NativeService } from '#app/core/device/native-service';
import { NativeShell } from '#app/core/device/native-shell';
import { SavedCards } from '../cards/saved-cards';
import { isCard, PaymentCode } from '../payment-methods';
import type { PaymentOption } from './payment-options';

/** From this build on, the phone app lets a gateway's page open. */
const oldestBuildWithGateways = 31;

/** The methods of the digital payment programme, which a part of the customers tries out. */
@Service()
export class PilotMethods {
  private readonly nativeService = inject(NativeService);
  /**
   * Null outside the native app, where canUseGateways then answers true.
   */
  private readonly nativeShell = inject(NativeShell, { optional: true });
  private readonly popService = inject(PopService);
  private readonly savedCards = inject(SavedCards);
  private readonly isRetry = signal(false);
  private readonly methods = signal<readonly PaymentMethod[]>([]);

  readonly hasFailed = signal(false);
  readonly isGatewayBarred = signal(false);
  /** An order that is paid again is not paid in cash. */
  readonly options = computed(() =>
    this.methods()
      .filter(({ code }) => !this.isRetry() || code !== PaymentCode.Cash)
      .map((method) => this.describe(method)),
  );

  /**
   * The returned stream has to be subscribed to before anything is requested. A user without an
   * outlet skips the cards and still gets the methods.
   */
  load({ contact, outlet }: CurrentUser, isRetry: boolean): Observable<unknown> {
    const payer = outlet ?? contact?.outlet;
    this.isRetry.set(isRetry);
    this.hasFailed.set(false);
    const methods = this.popService.getPaymentMethod().pipe(
      tap((found) => {
        // An empty list leaves the stored project id as it was.
        const [first] = found;
        if (first) localStorage.setItem(StorageKey.popProjectId, JSON.stringify(first.id));
        this.methods.set(found);
      }),
      catchError(() => {
        // The methods of an earlier load stay in place. EMPTY ends this branch without an error,
        // so the check for gateways in the merge goes on.
        this.hasFailed.set(true);
        return EMPTY;
      }),
    );
    // Methods are requested after the cards have been read, so when the options first appear, the
    // current card is known and can be proposed.
    return merge(
      (payer ? this.savedCards.load(payer) : of(null)).pipe(switchMap(() => methods)),
      this.canUseGateways().pipe(tap((canUse) => this.isGatewayBarred.set(!canUse))),
    );
  }

  private describe(method: PaymentMethod): PaymentOption {
    const option = { method, title: method.name, text: method.description };
    if (!isCard(method)) {
      const isBarred = this.isGatewayBarred() && method.code === PaymentCode.Gateway;
      return isBarred ? { ...option, obstacle: 'cart.payment-method.disable-yappy-title' } : option;
    }
    // Without a customer id the card is listed but barred. With an id and no current card it stays
    // open to choice, so that a card can still be picked or entered.
    if (!this.savedCards.customerId()) return { ...option, obstacle: 'payments.no-cards' };
    const card = this.savedCards.current()?.card;
    return card
      ? {
          method,
          title: `${card.scheme} *${card.last_4_digits}`,
          text: `${card.exp_month}/${card.exp_year}`,
          cardScheme: card.scheme,
        }
      : option;
  }

  /**
   * On Android the edition must be ZUB and the build 31 or later: 31 passes, 30 does not. If the
   * details cannot be read, gateways are barred. defer also turns an error thrown by the call
   * itself into that false.
   */
  private canUseGateways(): Observable<boolean> {
    if (this.nativeShell?.platform !== 'android') return of(true);
    return defer(() => from(this.nativeService.getNativeAppDetails())).pipe(
      map(
        ({ mobileApp, versionCode }) =>
          mobileApp === MobileAppEdition.ZUB && versionCode >= oldestBuildWithGateways,
      ),
      catchError(() => of(false)),
    );
  }
}
