/*
 * Keeps a real `href` on the link, so the browser can follow it by itself, and takes over the
 * other clicks. Those go to the order modal or through the router, by the width of the screen at
 * the moment of the click.
 */
import { computed, Directive, inject, input, output } from '@angular/core';
import { Router } from '@angular/router';
import type { Order } from '#app/api/orders/types';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { opensBeside } from '../target-link';

/** Opens the details of an order: over the page where there is room, else on the page of orders. */
@Directive({ selector: 'a[kavOrder]', host: { '[href]': 'address()', '(click)': 'open($event)' } })
export class OrderLink {
  private readonly isWide = inject(ScreenDimensionService).upLg;
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);

  readonly order = input.required<Order>({ alias: 'kavOrder' });
  /** Just before it opens. */
  readonly followed = output();

  /**
   * Encoded so that the number stays one path segment: `A/7` gives `/orders/A%2F7`.
   */
  protected readonly address = computed(() => `/orders/${encodeURIComponent(this.order().number)}`);

  protected open(event: MouseEvent): void {
    this.followed.emit();
    // `followed` is out already, but the default is not prevented, so the browser opens the `href`
    // itself.
    if (opensBeside(event)) return;
    event.preventDefault();
    if (this.isWide()) this.modalService.toggleModal(ModalId.order, true, { order: this.order() });
    else void this.router.navigateByUrl(this.address());
  }
}
