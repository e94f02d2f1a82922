/*
 * Turns the allowance of a promotion into text, and into a bar where there is a real limit. A
 * missing count gives the support text, 9999 or more counts as unlimited, and a number below that
 * is shown beside what was consumed.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Promotion } from '#app/api/marketing/types';

/** The server's way to say that there is no limit. */
const unlimited = 9999;

/** How often the outlet may still use an offer. */
@Component({
  selector: 'kav-promotion-allocations',
  imports: [TranslatePipe],
  template: `
    @if (allowed(); as allowed) {
      @if (allowed.count >= unlimited) {
        <p>{{ 'marketing.promotions.promotion.allocations' | translate }}</p>
        <p>{{ 'marketing.promotions.promotion.consumed' | translate }} {{ consumed() }}</p>
      } @else {
        <p>
          {{ 'marketing.promotions.promotion.consumed' | translate }}
          <b>{{ consumed() }}</b> / {{ allowed.count }}
        </p>
        @if (allowed.count > 0) {
          <progress [max]="allowed.count" [value]="consumed()"></progress>
        }
      }
    } @else {
      <p>{{ 'marketing.promotions.promotion.support-1' | translate }}</p>
    }
  `,
})
export class Allocations {
  readonly promotion = input.required<Promotion>();
  /**
   * A template sees only members of its class, so the constant is repeated here.
   */
  protected readonly unlimited = unlimited;
  protected readonly consumed = computed(() => this.promotion().consumedAllocations ?? 0);
  protected readonly allowed = computed(() => {
    const { allocations: count } = this.promotion();
    return typeof count === 'number' ? { count } : null;
  });
}
