/*
 * Prepares one opened promotion for its template. Everything is taken once, on creation, from the
 * entry that TrackedOffers finds for this visit, and mechanicsOf turns its details into the texts
 * to be shown.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CartSidebar } from '#app/cart-pages/index';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { Carousel } from '#app/ui/carousel/carousel';
import { Icon } from '#app/ui/icon/icon';
import { Mark } from '#app/ui/marked-text/mark';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { mechanicsOf } from './mechanics';
import { TrackedOffers } from './tracked';
import { TrackingDates } from './tracking-dates';

/** How one promotion works: its steps, the outlet's target, how far it has come, and the reward. */
@Component({
  selector: 'kav-promotion-mechanics',
  imports: [
    BackButton,
    BasePage,
    Carousel,
    CartSidebar,
    Icon,
    Mark,
    MarkedText,
    PageContent,
    PageSidebar,
    TranslatePipe,
  ],
  templateUrl: './mechanics-page.html',
  styleUrl: './mechanics-page.css',
})
export class MechanicsPage {
  protected readonly dates = inject(TrackingDates);
  /**
   * Null where no promotion is stored, and the lookup itself then leads to the list of programs.
   * The fields below must bear that until the page is gone: isRunning is false, details and
   * mechanics are undefined.
   */
  private readonly tracked = inject(TrackedOffers).promotion();

  protected readonly isRunning = this.tracked?.status === 'Active';
  protected readonly details = this.tracked?.promotionDetails;
  protected readonly mechanics = this.details && mechanicsOf(this.details);

  protected scrollToTarget(slabs: HTMLElement): void {
    slabs.scrollIntoView({ behavior: 'smooth' });
  }
}
