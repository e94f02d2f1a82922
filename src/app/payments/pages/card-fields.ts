import { Location } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { CmsImageType } from '#app/api/cms/types';
import type { Order } from '#app/api/orders/types';
import { cmsImagesSelector } from '#app/core/cms-images/cms-images';
import { Deployment } from '#app/core/config/deployment';
import { coverPage } from '#app/core/loader/cover-page';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { OrderService, PaymentRights } from '#app/order-history/index';
import { AlertService } from '#app/core/messages/alert-service';
import { ButtonComponent } from '#app/ui/button/button';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { timeToRead } from '#app/ui/reading-time';
import { PayableAmount } from '../payable-amount';
import { PaymentRollbackService } from '../payment-rollback-service';
import type { PaymentStart } from '../payment-start';
import { CardFields, mountCardFields } from './card-fields-library';

/** What the page before leaves in the browser's history, so that it is there after a reload too. */
export interface CardFieldsRequest {
  orderNumber: string;
  /** A part of the total, in major units. */
  amount?: number;
  /** The way to pay that the customer has chosen for an order that was there already. */
  selectedPaymentCode?: string;
}

/** Takes a card in the provider's own fields and goes on to the payment with it. */
@Component({
  selector: 'kav-theme-nx-smart-field',
  imports: [ButtonComponent, RouterLink, TranslatePipe],
  templateUrl: './card-fields.html',
  styleUrl: './card-fields.css',
})
export class CardFieldsPage {
  private readonly alertService = inject(AlertService);
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly deployment = inject(Deployment);
  private readonly destroyRef = inject(DestroyRef);
  private readonly orderService = inject(OrderService);
  private readonly payable = inject(PayableAmount);
  private readonly paymentRights = inject(PaymentRights);
  private readonly rollback = inject(PaymentRollbackService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly translateService = inject(TranslateService);
  private readonly images = this.store.selectSignal(cmsImagesSelector);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly uncover = coverPage({ mayGoOn: true });
  private readonly request = inject(Location).getState() as Partial<CardFieldsRequest> | null;

  private readonly number = viewChild.required<ElementRef<HTMLElement>>('number');
  private readonly expiration = viewChild.required<ElementRef<HTMLElement>>('expiration');
  private readonly code = viewChild.required<ElementRef<HTMLElement>>('code');
  private readonly fields = signal<CardFields | null>(null);
  private readonly order = signal<Order | null>(null);

  /** That the provider takes. */
  protected readonly schemes = ['American Express', 'Discover', 'JCB', 'Mastercard', 'Visa'];
  protected readonly problem = signal('');
  protected readonly isWaiting = signal(false);
  protected readonly isReady = computed(() => this.fields() !== null && !this.isWaiting());
  protected readonly logo = computed(
    () => this.images().find(({ type }) => type === CmsImageType.PageHeaderLogo)?.url,
  );
  /** To the last decimal, whatever the country shows elsewhere. */
  protected readonly amount = computed(() => {
    const order = this.order();
    const format = { ...this.payable.format(), showDecimalDigits: true };
    const toPay = order && this.payable.toPay(order, this.request?.amount);
    return this.currencyFormat.transform(toPay, format, true);
  });

  constructor() {
    afterNextRender(() => void this.open().finally(this.uncover));
  }

  protected async pay(event: Event, name: string): Promise<void> {
    event.preventDefault();
    const fields = this.fields();
    const order = this.order();
    const { orderNumber, amount, selectedPaymentCode } = this.request ?? {};
    if (!fields || !order || !orderNumber || this.isWaiting()) return;
    this.isWaiting.set(true);
    try {
      const changed = await this.payable.changed(order, amount);
      if (changed) {
        this.order.set(changed);
        this.problem.set(this.translateService.instant('order-history.changed-since-read') as string);
        await timeToRead();
        return;
      }
      const info: PaymentStart = { token: await fields.createToken(name), selectedPaymentCode };
      const part = amount === undefined ? [] : [String(amount)];
      await this.router.navigate(['/payment-process', orderNumber, ...part], { info });
    } catch (refusal) {
      this.problem.set((refusal as { error?: { message?: string } }).error?.message ?? '');
    } finally {
      this.isWaiting.set(false);
    }
  }

  private async open(): Promise<void> {
    const places = {
      pan: this.number().nativeElement,
      expiration: this.expiration().nativeElement,
      cvv: this.code().nativeElement,
    };
    try {
      const key = this.settings()?.dlocalMerchantAPI;
      if (!this.request?.orderNumber || !key) throw new Error('Nothing to pay, or nobody to take the card');
      const order = await firstValueFrom(this.orderService.getOrderNow(this.request.orderNumber));
      if (this.destroyRef.destroyed) return;
      if (!this.paymentRights.of(order).canPay) {
        await this.router.navigate(this.rollback.wayWithoutPayment(order).page, { replaceUrl: true });
        return;
      }
      this.order.set(order);
      const { cardFieldsScript } = await this.deployment.read();
      const placeholder = this.translateService.instant('cart.smart-field.card-pan-placeholder') as string;
      const onChange = (problem: string) => this.problem.set(problem);
      this.fields.set(await mountCardFields(cardFieldsScript, key, places, placeholder, onChange));
    } catch {
      if (this.destroyRef.destroyed) return;
      this.alertService.say('error', 'payments.no-card-page', { isKept: true });
      await this.router.navigateByUrl('/orders', { replaceUrl: true });
    }
  }
}
