/*
 * Draws the trail of the open page as links with arrows between them. The items come from
 * BreadcrumbsService and are computed from the label input, with the home address swapped where
 * needed. An item without an address, or any item while disabled is set, becomes plain text.
 */
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { FeaturesService } from '#app/core/features/features-service';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { BreadcrumbsService } from './breadcrumbs-service';

@Component({
  selector: 'kav-breadcrumbs',
  imports: [Icon, RouterLink, TranslatePipe],
  template: `
    <nav class="breadcrumbs" [attr.aria-label]="'shared.breadcrumbs.label' | translate">
      @for (item of items(); track $index) {
        @if (item.url && !disabled()) {
          <a
            class="breadcrumbs__item"
            [attr.aria-current]="$last ? 'page' : null"
            [class.breadcrumbs__item--active]="$last"
            [routerLink]="item.url"
            (click)="closeOrder()"
            >{{ item.label | translate }} {{ additionalText() }}</a
          >
        } @else {
          <span class="breadcrumbs__item" [class.breadcrumbs__item--active]="$last"
            >{{ item.label | translate }} {{ additionalText() }}</span
          >
        }
        @if (!$last) {
          <kav-icon modifier="breadcrumbs__icon" name="arrow-right-thin" />
        }
      }
    </nav>
  `,
})
export class Breadcrumbs {
  private readonly breadcrumbsService = inject(BreadcrumbsService);
  /**
   * Read once, when the component is created. Under DashboardHomePage the root address is
   * something other than the ordering page, so the first crumb needs its own target.
   */
  private readonly homeUrl = inject(FeaturesService).DashboardHomePage ? '/ordering' : '/';
  private readonly modalService = inject(ModalService);

  /** The page's own title, where its path does not tell it. */
  readonly label = input<string>();
  readonly disabled = input(false);
  readonly additionalText = input('');

  /**
   * Only an item whose address is exactly "/" is redirected; it is copied first, because trailOf
   * hands out the same home object on each call.
   */
  protected readonly items = computed(() =>
    this.breadcrumbsService
      .buildBreadcrumbs(this.label())
      .map((item) => (item.url === '/' ? { ...item, url: this.homeUrl } : item)),
  );

  /**
   * Passes false so that following a crumb closes the order modal.
   */
  protected closeOrder(): void {
    this.modalService.toggleModal(ModalId.order, false);
  }
}
