import { Component, computed, inject, input, linkedSignal, OnInit, output, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { Outlet } from '#app/api/security/types';
import { CartService } from '#app/cart/index';
import { OutletNames } from '#app/core/auth-state/outlet-names';
import { StorageKey } from '#app/core/config/storage-key';
import { injectTexts } from '#app/core/language/texts';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { isAppOnline } from '#app/core/settings/app-mode';
import { trackingData } from '#app/ui/bem';
import { ContextPicker, PickerChoice } from '#app/ui/context-picker/context-picker';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { outletInAddress } from './outlet-in-address';

interface UserOutlets {
  currentOutlet?: Outlet;
  outlets: readonly Outlet[];
}

/**
 * Shows for which outlet the user orders, and switches to another one. With `mode="filter"` it only reports
 * the choice, to which it adds all outlets.
 */
@Component({
  selector: 'kav-outlet-selector',
  imports: [ContextPicker],
  template: `
    @if (current(); as current) {
      <kav-context-picker
        block="outlets"
        notFound="shared.outlet-selector-not-found"
        placeholder="shared.outlet-selector-placeholder"
        [caption]="isFilter() ? undefined : 'shared.outlet-selector-title'"
        [choices]="choices()"
        [currentDetail]="isFilter() ? undefined : outletNames.markOf(current.id)"
        [currentId]="current.id"
        [currentName]="isFilter() ? outletNames.nameOf(current.id, current.name) : current.name"
        [icon]="selectView() ? undefined : 'location'"
        [modifier]="isFilter() ? 'filter' : ''"
        [tracking]="tracking"
        (choose)="chooseByHand($event)"
      />
    }
  `,
})
export class OutletSelector implements OnInit {
  private readonly alertService = inject(AlertService);
  private readonly cartService = inject(CartService);
  private readonly modalService = inject(ModalService);
  protected readonly outletNames = inject(OutletNames);
  private readonly userDataLoader = inject(UserDataLoader);
  private readonly route = inject(ActivatedRoute);
  private readonly picker = viewChild(ContextPicker);
  private readonly textOf = injectTexts();
  private readonly allOutlets = computed<Outlet>(() => ({
    id: 'all',
    name: this.textOf('shared.outlet-selector-all'),
  }));

  readonly userOutlets = input.required<UserOutlets>();
  readonly mode = input<string>();
  /** Without the icon, for lists that name their filters themselves. */
  readonly selectView = input<boolean>();
  readonly setSelectedOutlet = output<Outlet>();

  protected readonly tracking = trackingData('icon_click', 'Select outlet', 'Header');
  protected readonly isFilter = computed(() => this.mode() === 'filter');
  private readonly chosen = linkedSignal(() =>
    this.isFilter() ? undefined : this.userOutlets().currentOutlet,
  );
  protected readonly current = computed(
    () => this.chosen() ?? (this.isFilter() ? this.allOutlets() : undefined),
  );
  private readonly outlets = computed(() => [
    ...(this.isFilter() ? [this.allOutlets()] : []),
    ...this.userOutlets().outlets,
  ]);
  protected readonly choices = computed<PickerChoice[]>(() =>
    this.outlets().map(({ id, name = '', outerId, addresses }) => ({
      id,
      name,
      code: outerId,
      detail: this.outletNames.markOf(id) ?? (this.isFilter() ? undefined : addresses?.[0]?.line1),
    })),
  );

  ngOnInit(): void {
    this.followLink();
  }

  protected async chooseByHand(id: string): Promise<void> {
    if (!this.isFilter() && !(await this.isOnline())) return;
    // A link may have pinned another outlet, to which the next page would go back.
    localStorage.removeItem(StorageKey.currentOutletSemId);
    this.choose(
      this.outlets().find((outlet) => outlet.id === id),
      () => this.picker()?.reopen(),
    );
  }

  /** A link from outside can name one of the user's outlets; it holds until the user chooses another one. */
  private followLink(): void {
    const semId = outletInAddress(this.route) ?? localStorage.getItem(StorageKey.currentOutletSemId);
    const outlet = semId && isAppOnline() && this.outlets().find((own) => own.semId === semId);
    if (!outlet || outlet.id === this.current()?.id) return;
    localStorage.setItem(StorageKey.currentOutletSemId, semId);
    this.choose(outlet);
  }

  private choose(outlet: Outlet | undefined, offerAgain?: () => void): void {
    if (!outlet) return;
    if (this.isFilter()) {
      this.chosen.set(outlet === this.allOutlets() ? undefined : outlet);
      this.setSelectedOutlet.emit(outlet);
      return;
    }
    this.cartService
      .switchOutlet(outlet.id)
      .pipe(tellFailure(this.alertService))
      // Until its own page is there, this one is the last outlet's.
      .subscribe({ next: () => void this.userDataLoader.loadOutlet(), error: () => offerAgain?.() });
  }

  /** The server keeps a cart for each outlet. */
  private async isOnline(): Promise<boolean> {
    if (isAppOnline()) return true;
    const answer = await this.modalService.ask(ModalId.unavailableInOffline, { itemUrl: '' });
    return answer?.isOnline ?? false;
  }
}
