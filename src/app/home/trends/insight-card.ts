/*
 * Shows the cover, name, description and date of an article as one card that can be clicked as a
 * whole. The title is the only link to the article: its ::after is stretched over the host, which
 * must therefore stay positioned. With a video the host gets a class of its own, which puts cover
 * and text below each other on narrow screens.
 */
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import type { Insight } from '#app/api/marketing/types';
import { selectOnline } from '#app/core/settings/selectors';
import { InsightCover } from './insight-cover';
import { InsightDate } from './insight-date';

/** An article in short, which leads to the whole of it. */
@Component({
  selector: 'kav-insight-card',
  imports: [InsightCover, InsightDate, RouterLink],
  template: `
    <kav-insight-cover [insight]="insight()" />
    <div class="insight-card__text">
      <a class="insight-card__title" [attr.data-tracking]="tracking()" [routerLink]="link()">
        {{ insight().name }}
      </a>
      <p>{{ insight().description }}</p>
      <kav-insight-date [insight]="insight()" />
    </div>
  `,
  styles: `
    :host {
      position: relative;
      display: grid;
      grid-template-columns: minmax(min(7rem, 30%), 1fr) minmax(0, 2fr);
      gap: var(--space-4);
      padding: var(--space-4);
      border-radius: var(--radius-l);
      background: var(--color-sunken);
    }
    @media (max-width: 575.98px) {
      /* Half a phone is no place for a video. */
      :host(.insight-card--video) {
        grid-template-columns: minmax(0, 1fr);
      }
    }
    .insight-card__text {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      align-content: center;
      gap: var(--space-2);
      overflow-wrap: anywhere;
    }
    .insight-card__title {
      font-size: var(--text-l);
      font-weight: var(--weight-heavy);
      text-decoration: none;
    }
    /* The picture leads to the article too; a video is above the link. */
    .insight-card__title::after {
      content: '';
      position: absolute;
      inset: 0;
    }
  `,
  host: { '[class.insight-card--video]': '!!insight().youtubeVideoUrl' },
})
export class InsightCard {
  private readonly isOnline = inject(Store).selectSignal(selectOnline);
  readonly insight = input.required<Insight>();
  /**
   * Left out, it gives no data-tracking attribute at all.
   */
  readonly tracking = input<string>();

  /**
   * Online, an article with the code 'hops' leads to /trends/hops; offline the card leads to the
   * list at /trends. As both signals are read here, the link changes with the connection while the
   * card is on screen.
   */
  protected readonly link = computed(() =>
    this.isOnline() ? ['/trends', this.insight().code] : ['/trends'],
  );
}
