/*
 * Shows the ways to pay and passes the customer's pick on to PaymentChoice, which holds the state.
 * For pilot users it also loads cards and methods through PilotMethods, at the start, when the
 * user changes and when load emits. As soon as there are options it has one proposed, and it
 * scrolls into view when an order was tried without a method. A card counts as chosen after
 * CardChoice has confirmed that there is one.
 */
import {
  booleanAttribute,
  Component,
  effect,
  ElementRef,
  inject,
  input,
  OnDestroy,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { combineLatest, EMPTY, startWith, Subject, switchMap } from 'rxjs';
import type { PaymentMethod } from '#app/api/settings/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { CardChoice } from '../cards/card-choice';
import { forgetCard } from '../cards/card-keys';
import { SavedCards } from '../cards/saved-cards';
import { cardMethod, isCard } from '../payment-methods';
import { PaymentChoice } from './payment-choice';
import { PaymentOptions } from './payment-options';
import { PilotMethods } from './pilot-methods';

/** Lets the customer choose how to pay. The page around it has the button that orders. */
@Component({
  selector: 'kav-payment-method',
  imports: [AlertComponent, ButtonComponent, Icon, PaymentOptions, TranslatePipe],
  templateUrl: './payment-step.html',
  styleUrl: './payment-step.css',
})
export class PaymentStep implements OnDestroy {
  private readonly cardChoice = inject(CardChoice);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly forgetsCards = injectCountryRules().forgetsCards;
  private readonly router = inject(Router);
  private readonly user = inject(Store).selectSignal(selectAuthUser);

  /** The order is there already, only its payment is tried again. */
  readonly isRetry = input(false, { transform: booleanAttribute });

  protected readonly choice = inject(PaymentChoice);
  protected readonly pilotMethods = inject(PilotMethods);
  protected readonly savedCards = inject(SavedCards);
  /**
   * Each emission loads the methods again, and a load still under way is dropped.
   */
  protected readonly load = new Subject<void>();
  protected readonly barredTexts = [
    'cart.payment-method.disable-yappy-title',
    'cart.payment-method.disable-yappy-body',
    'cart.payment-method.disable-yappy-description',
  ];

  constructor() {
    // combineLatest waits for both sources, so startWith lets the first load begin without an
    // emission of load. PilotMethods.load turns its failures into state, so this stream survives
    // them and can load again. isRetry is read when a load begins; a change of it alone starts
    // none.
    combineLatest([toObservable(this.user), this.load.pipe(startWith(null))])
      .pipe(
        switchMap(([user]) =>
          user?.isPopPilotUser ? this.pilotMethods.load(user, untracked(this.isRetry)) : EMPTY,
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
    // Follows the options alone. propose reads the chosen method and dispatches, so without
    // untracked each choice would run the effect again. A card that becomes current changes the
    // options, which gives propose another try.
    effect(() => {
      if (this.choice.options().length) untracked(() => this.choice.propose());
    });
    effect(() => {
      if (this.choice.isMissing()) this.element.scrollIntoView({ behavior: 'smooth', block: 'center' });
    });
  }

  /**
   * Applies to pilot users in countries whose rules forget cards; elsewhere card and method stay
   * remembered.
   */
  ngOnDestroy(): void {
    if (!this.forgetsCards || !this.choice.isPilot()) return;
    forgetCard();
    // The gateway's page still asks for the method.
    if (!this.router.url.includes('/process-apm')) localStorage.removeItem(StorageKey.lastUsedPaymentMethod);
  }

  /**
   * A method other than a card is chosen at once, a card when the promise of CardChoice resolves
   * to true.
   */
  protected choose(method: PaymentMethod): void {
    if (isCard(method)) void this.chooseWhen(this.cardChoice.useCard(), method);
    else this.choice.choose(method);
  }

  /**
   * cardMethod needn't have the code of the offered card method, since findMethod matches any two
   * card methods.
   */
  protected chooseOtherCard(): void {
    void this.chooseWhen(this.cardChoice.chooseOther(), cardMethod);
  }

  /**
   * On false nothing is dispatched, and the earlier choice stays in force.
   */
  private async chooseWhen(hasCard: Promise<boolean>, method: PaymentMethod): Promise<void> {
    if (await hasCard) this.choice.choose(method);
  }
}
