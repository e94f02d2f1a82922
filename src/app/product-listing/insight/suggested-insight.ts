/*
 * Looks up a suggestion for the search in the address, draws its banners and shifts itself so that
 * the footer does not cover it. Window events and a delayed effect take measurements and put them
 * into signals, from which the vertical offset is computed. Closing it and following one of its
 * links both go through close(), which records the suggestion so that later lookups leave it out.
 */
import { Component, computed, effect, ElementRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { Product } from '#app/api/catalog/types';
import type { SuggestedInsight as Suggestion } from '#app/api/marketing/types';
import { Icon } from '#app/ui/icon/icon';
import { Banner } from './banner';
import { InsightSuggestions } from './insight-suggestions';

/** The list may still grow, and the footer move with it. */
const settlingTime = 500;
/**
 * Takes three to eight hex digits without the "#", which is added later: "0a0a0a" passes, "ff0;x"
 * does not.
 */
const isColor = /^[\da-f]{3,8}$/i;

/** Offers a trend or a promotion that fits the search, at the foot of the window and above the footer. */
@Component({
  selector: 'kav-suggested-insight',
  imports: [Banner, Icon, RouterLink, TranslatePipe],
  template: `
    @if (suggested(); as suggested) {
      <button
        class="close"
        type="button"
        [attr.aria-label]="'ui.modal.close' | translate"
        [style.color]="color()"
        (click)="close()"
      >
        <kav-icon name="close-icon" />
      </button>
      @if (suggested.promotion; as promotion) {
        <a
          [attr.aria-label]="promotion.name"
          [routerLink]="['/promotions', promotion.code]"
          (click)="close()"
        >
          <kav-banner modifier="main" [bannerData]="promotion" />
        </a>
      }
      @if (suggested.insight; as insight) {
        <a [attr.aria-label]="insight.name" [routerLink]="['/trends', insight.code]" (click)="close()">
          <kav-banner modifier="main" [bannerData]="insight" />
        </a>
      }
    }
  `,
  styleUrl: './suggested-insight.css',
  providers: [InsightSuggestions],
  host: {
    '[style.translate]': 'offset()',
    '(mouseenter)': 'isMouseOver.set(true)',
    '(mouseleave)': 'isMouseOver.set(false)',
    '(window:resize)': 'settle()',
    '(window:scroll)': 'follow()',
  },
})
export class SuggestedInsight {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly suggestions = inject(InsightSuggestions);

  readonly products = input<readonly Product[]>([]);

  protected readonly suggested = signal<Suggestion | null>(null);
  protected readonly color = computed(() => {
    const { insight, promotion } = this.suggested() ?? {};
    // If there is an insight, its colour decides even when it is missing; the promotion's counts
    // only without an insight.
    const color = insight ? insight.color : promotion?.color;
    return color && isColor.test(color) ? `#${color}` : null;
  });
  protected readonly isMouseOver = signal(false);
  private readonly isScrolling = signal(false);
  private readonly height = signal(0);
  /** How far the footer reaches into the window. */
  private readonly footerHeight = signal(0);
  /** While the page scrolls it sinks a little, unless somebody points at it. */
  protected readonly offset = computed(() => {
    const sinks = this.isScrolling() && !this.isMouseOver();
    // A negative value moves the element up. With a height of 100 and a footer reaching 40 into
    // the window, it is -40px at rest and 30 - 40 = -10px when sunk.
    return `0 ${(sinks ? 0.3 * this.height() : 0) - this.footerHeight()}px`;
  });

  constructor() {
    // Read once from the snapshot, so this instance does not notice a later search in the address.
    const keyword = inject(ActivatedRoute).snapshot.queryParamMap.get('search');
    if (keyword) {
      // A failed lookup arrives as an empty object, just like one that found nothing, and both
      // leave the signal at null.
      this.suggestions
        .find(keyword)
        .pipe(takeUntilDestroyed())
        .subscribe((found) => this.suggested.set(found.insight || found.promotion ? found : null));
    }
    effect((onCleanup) => {
      // This value and the next are read only so that the effect runs again when they change;
      // without these reads nothing would be measured after the list grows.
      this.products();
      this.suggested();
      const settling = setTimeout(() => this.settle(), settlingTime);
      // Each run cancels the timer of the one before, so a quick series of changes is measured
      // once, 500 ms after the last. It also stops the timer when the component is destroyed.
      onCleanup(() => clearTimeout(settling));
    });
  }

  protected close(): void {
    const suggested = this.suggested();
    // Has to come before the signal is cleared, and is skipped when nothing is shown.
    if (suggested) this.suggestions.close(suggested);
    this.suggested.set(null);
  }

  protected follow(): void {
    this.isScrolling.set(true);
    this.measureFooter();
  }

  protected settle(): void {
    this.isScrolling.set(false);
    // offsetHeight ignores the translate, so the shift does not affect its own measurement.
    this.height.set(this.element.offsetHeight);
    this.measureFooter();
  }

  private measureFooter(): void {
    const footer = this.element.ownerDocument.getElementById('app-footer');
    // Without a footer the top is infinitely far down, and the overlap below comes out as 0.
    const top = footer?.getBoundingClientRect().top ?? Infinity;
    // In a window 800 high, a footer whose top is at 740 reaches in by 60; at 900 the difference
    // is -100 and is raised to 0.
    this.footerHeight.set(Math.max(window.innerHeight - top, 0));
  }
}
