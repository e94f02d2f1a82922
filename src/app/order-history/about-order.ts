import { inject } from '@angular/core';
import type { Patience } from '#app/api/lost-answer';
import type { Order } from '#app/api/orders/types';
import { injectTexts } from '#app/core/language/texts';
import { AlertService } from '#app/core/messages/alert-service';
import { notKnownYet, tellDoubt } from '#app/core/messages/tell-doubt';

/** Puts the number of its order before a sentence, since whoever reads it may be at another one by now. */
export function injectAboutOrder(): (order: Order, sentence: string) => string {
  const textOf = injectTexts();
  return ({ number }, value) => {
    const label = `${textOf('shared.order-list.order-number-title')} ${number}`;
    return textOf('ui.labelled', { label, value });
  };
}

/** As `tellDoubt`, for a change to one order. */
export function injectOrderDoubt(): (order: Order) => Patience {
  const about = injectAboutOrder();
  const alertService = inject(AlertService);
  const textOf = injectTexts();
  return (order) => tellDoubt(alertService, about(order, textOf(notKnownYet)));
}
