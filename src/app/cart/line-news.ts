import { afterNextRender, inject, Injector, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { filter } from 'rxjs';
import { AlertService } from '#app/core/messages/alert-service';
import { ownedSignal } from '#app/core/session/owned';
import { compareLines } from './products-buffer/cart-lines';
import { selectCartId } from './store/selectors';
import type { CartItemChange } from './store/state';

type Line = Pick<CartItemChange, 'productId' | 'purchaseOrderNumber'>;

const isSame = compareLines(false);

/**
 * Lines that others have changed just before the user did. Theirs stands, and the tile says so; where no tile shows
 * the product any more, the alert strip does.
 */
@Service()
export class LineNews {
  private readonly alertService = inject(AlertService);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly lines = ownedSignal(selectCartId, (): readonly Line[] => []);
  private seen: readonly Line[] = [];

  constructor() {
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationStart),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.forget(this.seen));
  }

  isChanged(line: Line): boolean {
    return this.lines().some((other) => isSame(line, other));
  }

  tell(lines: readonly Line[]): void {
    this.forget(lines);
    this.lines.update((known) => [...known, ...lines]);
    const tellAll = () => {
      if (lines.some((line) => !this.seen.some((other) => isSame(line, other)))) {
        this.alertService.say('error', 'cart.changed-elsewhere', {
          link: { path: '/cart', text: 'cart.to-basket' },
        });
      }
    };
    afterNextRender(tellAll, { injector: this.injector });
  }

  /** A tile says it. That is not enough on a page that its user is about to leave. */
  noteSeen(line: Line): void {
    if (this.router.currentNavigation()) return;
    this.seen = [...this.seen, line];
  }

  /** The user has gone on with them. */
  forget(lines: readonly Line[]): void {
    const isOver = (line: Line) => lines.some((other) => isSame(line, other));
    this.seen = this.seen.filter((line) => !isOver(line));
    this.lines.update((known) => (known.some(isOver) ? known.filter((line) => !isOver(line)) : known));
  }
}
