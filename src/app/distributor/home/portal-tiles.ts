/*
 * Turns the tiles and counts from `HomeContents` into links. Two subjects drive the loading: one
 * starts the whole read again after a failure, the other asks for the counts alone while the tiles
 * stay. What arrives is first narrowed to tiles that have a page here, then joined with the
 * counts, and the template picks a figure, a loader or an arrow for each.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { startWith, Subject, switchMap } from 'rxjs';
import type { DistributorTileType } from '#app/api/cms/types';
import { TileRules } from '#app/home/index';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { Icon } from '#app/ui/icon/icon';
import { keepClientFresh, keepFresh } from '#app/ui/keep-fresh';
import { orderPages } from '../orders/order-pages';
import { HomeContents } from './home-contents';

/**
 * The catalogue is no list of orders, so it has its own path. A type that `orderPages` lacks gives
 * undefined, and the tile is dropped.
 */
const pathOf = (type: DistributorTileType): string | undefined =>
  type === 'ProductsCatalog' ? 'catalog' : orderPages[type]?.path;

/** Leads to the lists of orders and the catalogue, and says how much waits there. */
@Component({
  selector: 'kav-distributor-main-tiles',
  imports: [FailedLoad, Icon, RouterLink],
  template: `
    @if (contents()?.tiles === null) {
      <kav-failed-load (tryAgain)="again.next()" />
    }
    <ul>
      @for (tile of tiles(); track tile.type) {
        @if (tile.isShown) {
          <li>
            <a [routerLink]="tile.link">
              @if (tile.imageUrl) {
                <img alt="" [src]="tile.imageUrl" />
              }
              <b>{{ tile.title }}</b>
              @if (tile.count !== undefined) {
                <span class="count">{{ tile.count }}</span>
              } @else if (tile.isCounted) {
                <span class="loader loader--inherit"><span class="loader__glass"></span></span>
              } @else {
                <kav-icon name="forward" />
              }
            </a>
          </li>
        }
      }
    </ul>
  `,
  styleUrl: './portal-tiles.css',
})
export class PortalTiles {
  private readonly homeContents = inject(HomeContents);
  private readonly tileRules = inject(TileRules);

  protected readonly again = new Subject<void>();
  private readonly renewals = new Subject<void>();
  /**
   * `startWith` makes the first read happen without a click. The signal is undefined until
   * something arrives, which the template tells apart from the null of a failure. During another
   * try the old value stays, and so does the failure message.
   */
  protected readonly contents = toSignal(
    this.again.pipe(
      startWith(null),
      switchMap(() => this.homeContents.tiles(this.renewals)),
    ),
  );

  /** Those of a newer server may lead where this client has no page. */
  private readonly known = computed(() =>
    (this.contents()?.tiles ?? []).flatMap((tile) => {
      const path = pathOf(tile.type);
      // Hidden tiles stay in the list with their mark, and the template skips them.
      const isShown = this.tileRules.isShown(tile.type);
      return path ? [{ ...tile, isShown, link: `/distributor/${path}` }] : [];
    }),
  );
  protected readonly tiles = computed(() => {
    const counts = this.contents()?.counts;
    return this.known().map((tile) => {
      // Null counts give a loader. Counts of `{ PendingOrders: 0 }` give that tile a 0 and
      // `ConfirmedOrders` an arrow, as its count is undefined though the counts are there. The
      // catalogue has neither figure nor loader.
      const hasCount = tile.type !== 'ProductsCatalog';
      return { ...tile, count: hasCount ? counts?.[tile.type] : undefined, isCounted: hasCount && !counts };
    });
  });

  constructor() {
    // Asks for the counts alone, so a renewal does not rebuild the list of tiles.
    keepFresh(() => this.renewals.next());
    keepClientFresh();
  }
}
