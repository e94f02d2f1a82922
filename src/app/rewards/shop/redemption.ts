import { inject, Service, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { RewardProduct } from '#app/api/loyalty/types';
import { PageLoader } from '#app/core/loader/loader-service';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { selectLoyaltyCurrencyFormat } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { PointsOrderEnd, PointsOrders } from './points-orders';
import { pointsPrice } from './points-price';

/** A product of the shop, and who sends it. */
export interface Reward {
  product: RewardProduct;
  center: FulfillmentCenter | null;
}

/** Where a top-up or a voucher goes; goods need none of it. */
export interface PhoneCharge {
  phoneNumber?: string;
  carrier?: string;
}

/** What the result dialog says: the server's own texts, or a text of ours. */
export type RedemptionResult =
  { errors: readonly string[] } | { key: string; points?: string; leadsToHistory?: boolean };

const results = 'shared.modals.rewards.result.';

/** Leads from a press in the shop to the dialog that says how it has ended. */
@Service()
export class Redemption {
  private readonly alertService = inject(AlertService);
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly loaderService = inject(PageLoader);
  private readonly modalService = inject(ModalService);
  private readonly pointsOrders = inject(PointsOrders);
  private readonly storeService = inject(StoreService);
  private readonly translateService = inject(TranslateService);

  /** One order at a time. */
  readonly isUnderWay = signal(false);

  /** Shows a product to redeem it, once it is sure that there are points enough for one. */
  begin(reward: Reward): void {
    if (!this.enter()) return;
    this.pointsOrders
      .readStatement()
      .pipe(
        tellFailure(this.alertService),
        finalize(() => this.leave()),
      )
      .subscribe({
        next: ({ balance }) => {
          const isEnough = balance >= pointsPrice(reward.product);
          if (isEnough) this.modalService.toggleModal(ModalId.rewardProduct, true, reward);
          else this.tell({ key: `${results}insufficient-points` });
        },
        error: () => undefined,
      });
  }

  order({ center, product }: Reward, quantity: number, charge?: PhoneCharge): void {
    if (!this.enter()) return;
    const cost = quantity * pointsPrice(product);
    this.pointsOrders
      .place({ productId: product.id, quantity, ...charge }, cost, center)
      .pipe(finalize(() => this.leave()))
      .subscribe((end) => this.conclude(end, Boolean(charge)));
  }

  /** Of an order that was under way when the page was closed or loaded anew. */
  tellEarlier(): void {
    this.pointsOrders.findEarlier().subscribe((end) => end && this.conclude(end, false));
  }

  private enter(): boolean {
    if (this.isUnderWay()) return false;
    this.isUnderWay.set(true);
    this.loaderService.show();
    return true;
  }

  private leave(): void {
    this.isUnderWay.set(false);
    this.loaderService.hide();
  }

  private conclude(end: PointsOrderEnd, isCharge: boolean): void {
    if (end.is === 'refused') return this.explain(end, isCharge);
    // Fewer of the same may do.
    const mayTryLess = end.is === 'too-dear' && !isCharge;
    if (!mayTryLess) this.closeProduct();
    if (end.is === 'placed') return this.modalService.toggleModal(ModalId.rewardConfirm, true);
    if (end.is === 'too-dear') {
      const format = this.storeService.getSelector(selectLoyaltyCurrencyFormat);
      const points = this.currencyFormat.transform(end.missing, format);
      return this.tell({ key: `${results}no-points`, points });
    }
    this.tell({ key: results + end.is, leadsToHistory: end.is === 'unknown' });
  }

  /** What is wrong with a phone can be mended in the form, which stays open. */
  private explain({ errors, codes }: PointsOrderEnd & { is: 'refused' }, isCharge: boolean): void {
    const key = `rewards.errors-messages.${codes[0]}`;
    if (isCharge && codes.length && this.translateService.instant(key) !== key) {
      return this.alertService.error(null, false, key);
    }
    this.closeProduct();
    this.tell(errors.length ? { errors } : { key: `${results}failed` });
  }

  private closeProduct(): void {
    this.modalService.toggleModal(ModalId.rewardProduct, false);
  }

  private tell(result: RedemptionResult): void {
    this.modalService.toggleModal(ModalId.rewardOrderResult, true, result);
  }
}
