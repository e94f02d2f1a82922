import { Location } from '@angular/common';
import { toSignal } from '@angular/core/rxjs-interop';
import { computed, DestroyRef, effect, inject, Service, Signal, untracked } from '@angular/core';
import { ActivatedRoute, EventType, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { filter } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { UnsavedOrder } from '#app/order-details/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';

/** Keeps the address and the open details of an order in step, without a navigation that would lose the list. */
@Service({ autoProvided: false })
export class OpenedOrder {
  private readonly isPayOnDelivery = Boolean(inject(ActivatedRoute).snapshot.data['payOnDeliveryPage']);
  private readonly location = inject(Location);
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly unsavedOrder = inject(UnsavedOrder);
  private readonly isWide = inject(ScreenDimensionService).upLg;
  /** A notification may lead to the order that was closed just now, which is no other address to the router. */
  private readonly arrivals = toSignal(
    this.router.events.pipe(filter((event) => event.type === EventType.NavigationEnd)),
  );
  private readonly entry = inject(Store).selectSignal(selectModalEntry(ModalId.order));
  private readonly isOpen = computed(() => Boolean(this.entry()?.isOpened));

  private readonly address = this.isPayOnDelivery ? '/pay-on-delivery-orders' : '/orders';
  /** The order that this page has opened last. */
  private shown?: string;
  /** On phones the way back closes the order, so there is one more page in the history. */
  private hasPushed = false;

  constructor() {
    const left = this.location.subscribe(() => {
      this.hasPushed = false;
      if (this.named()) return;
      const hasUnsaved = this.unsavedOrder.exists();
      if (!hasUnsaved) this.close();
      // Where the router has to go elsewhere, it asks by itself.
      else if (this.router.url === this.location.path()) this.ask();
    });
    inject(DestroyRef).onDestroy(() => {
      left.unsubscribe();
      this.close();
    });
  }

  /** Opens the order that the address names, as soon as the list has it: after a link, a reload, a notification. */
  follow(orders: Signal<readonly Order[]>): void {
    effect(() => {
      this.arrivals();
      const isOpen = this.isOpen();
      const named = this.named();
      if (!named) return;
      if (named === this.shown) {
        if (!isOpen) this.leave();
        return;
      }
      const order = orders().find(({ number }) => number === named);
      if (order) untracked(() => this.show(order));
    });
  }

  open(order: Order, showsDocuments = false): void {
    const address = `${this.address}/${order.number}`;
    if (this.isWide()) {
      this.location.replaceState(address);
    } else {
      this.location.go(address);
      this.hasPushed = true;
    }
    this.show(order, showsDocuments);
  }

  private show(order: Order, showsDocuments = false): void {
    this.shown = order.number;
    this.modalService.toggleModal(ModalId.order, true, { order, showsDocuments });
  }

  /** The customer has closed the details. A step back would end the way that leads from them to another page. */
  private leave(): void {
    if (untracked(this.router.currentNavigation)) return;
    this.shown = undefined;
    if (this.hasPushed) this.location.back();
    else this.location.replaceState(this.address);
  }

  /** The order keeps its address until the customer has said what becomes of the changes. */
  private ask(): void {
    // The router deals with the step back first, and would take a new address for one that it has to leave.
    setTimeout(() => {
      this.location.go(`${this.address}/${this.shown}`);
      this.hasPushed = true;
      void this.unsavedOrder.mayLeave();
    });
  }

  private close(): void {
    this.shown = undefined;
    if (this.isOpen()) this.modalService.toggleModal(ModalId.order, false);
  }

  private named(): string | undefined {
    const [, area, number] = this.location.path().split(/[?#]/)[0]?.split('/') ?? [];
    return `/${area}` === this.address && number ? decodeURIComponent(number) : undefined;
  }
}
