/*
 * Lists programs or promotions as buttons and emits the one that is pressed; the page around it
 * decides where that leads. Both kinds share the id and the short description but name their dates
 * differently, so startOf and endOf even that out for the template.
 */
import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { OffInvoiceProgram, OffInvoicePromotion } from '#app/api/marketing/off-invoice';
import { Icon } from '#app/ui/icon/icon';
import type { TrackingStatus } from '../performance-service';
import { TrackingDates } from './tracking-dates';

/** Programs or their promotions, each leading on. */
@Component({
  selector: 'kav-promotion-performance-list',
  imports: [Icon, TranslatePipe],
  template: `
    <ul>
      @for (offer of promotions(); track offer.id) {
        <li>
          <button class="offer" type="button" (click)="opened.emit(offer)">
            <span>
              <b>{{ offer.shortDescription }}</b>
              <span class="offer__dates">
                @if (pageStatus() === 'Active') {
                  <kav-icon modifier="icon--s" name="calendar" />
                  {{ dates.period(startOf(offer), endOf(offer)) }}
                } @else {
                  {{ 'shared.promotion-mechanics.ended-on' | translate: { date: dates.day(endOf(offer)) } }}
                }
              </span>
            </span>
            <kav-icon name="forward" />
          </button>
        </li>
      }
    </ul>
  `,
  styles: `
    .offer {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--space-3);
      inline-size: 100%;
      min-block-size: 4rem;
      padding: var(--space-3) 0;
      border: 0;
      border-block-end: 1px solid var(--color-line);
      background: none;
      font: inherit;
      text-align: start;
      cursor: pointer;
    }
    .offer:hover {
      background: var(--color-hover);
    }
    .offer__dates {
      display: flex;
      align-items: center;
      gap: var(--space-1);
      font-size: var(--text-s);
      color: var(--color-text-quiet);
    }
  `,
})
export class OfferList<Offer extends OffInvoiceProgram | OffInvoicePromotion> {
  protected readonly dates = inject(TrackingDates);

  /**
   * The type of the entries carries over to the opened output: a page that passes in programs gets
   * a program back, with no cast.
   */
  readonly promotions = input.required<readonly Offer[]>();
  /**
   * Holds for the whole list, not for one entry. Active entries show their period from first to
   * last day, all others only the day on which they ended.
   */
  readonly pageStatus = input.required<TrackingStatus>();
  readonly opened = output<Offer>();

  /**
   * The test for the property tells the two kinds apart, at run time as for the compiler. A
   * program has from and to, a promotion accumulationFrom and accumulationTo.
   */
  protected startOf(offer: Offer): string {
    return 'from' in offer ? offer.from : offer.accumulationFrom;
  }

  /**
   * Tests its own property, since the narrowing in startOf does not reach beyond that method.
   */
  protected endOf(offer: Offer): string {
    return 'to' in offer ? offer.to : offer.accumulationTo;
  }
}
