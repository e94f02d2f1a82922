import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { OrderStatusReasonSet } from '#app/api/orders/requests';
import { FeaturesService } from '#app/core/features/features-service';
import { inLanguage } from '#app/core/language/in-language';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';
import { ordersCustomerRejectReasons, selectCustomerOrderRejectReasons } from '#app/order-history/index';

/** Those in the user's language, else the first that there are. */
export const reasonsIn = (sets: readonly OrderStatusReasonSet[], language?: string) =>
  inLanguage(sets, language)?.orderStatusReasons ?? [];

/** The distributor's list of why customers cancel an order or send it back. */
@Service()
export class RejectionReasons {
  private readonly store = inject(Store);
  private readonly translateService = inject(TranslateService);
  private readonly language = this.store.selectSignal(selectCurrentLanguageCode);
  private readonly sets = this.store.selectSignal(selectCustomerOrderRejectReasons);
  private readonly reasons = computed(() => reasonsIn(this.sets(), this.language()));

  /** The back office knows reasons by their codes. */
  readonly hasCodes = inject(FeaturesService).EnableZADIntegration;
  readonly texts = computed(() => this.reasons().map(({ text }) => text));

  load(): void {
    if (!this.sets().length) this.store.dispatch(ordersCustomerRejectReasons());
  }

  /** As the server takes it. */
  write(given: string): string {
    if (!this.hasCodes) return given;
    const other = this.translateService.instant('shared.modals.order-cancel.reasonCodeOthers') as string;
    return withCode(given, this.reasons(), other);
  }
}

/** A comma parts a reason from its code, so the reason itself goes without. */
export function withCode(
  given: string,
  reasons: readonly { text: string; code: string }[],
  otherCode: string,
): string {
  const code = reasons.find(({ text }) => text === given)?.code ?? otherCode;
  return `${withoutCommas(given)},${code}`;
}

export const withoutCommas = (text: string): string => text.replaceAll(',', ' ');
