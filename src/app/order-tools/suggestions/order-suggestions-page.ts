/*
 * Loads the suggestions and hands them, with the state of the loading, to the browser that the
 * templates page uses too. Each change of the address stores its week and loads again, and so does
 * a retry. After an answer the page selects one suggestion in the store, or none, and the details
 * follow that selection.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { TemplateBrowser } from '../parts/template-browser';
import { ordersTemplateSelect } from '../templates/actions';
import { findSuggestion, OrderSuggestions } from './order-suggestions';

/** Orders that are ready but for the press that sends them. An address can name the week. */
@Component({
  selector: 'app-order-suggestions',
  imports: [TemplateBrowser],
  template: `
    <kav-template-browser
      emptyText="order-suggestion.empty-text"
      emptyTitle="order-suggestion.empty-title"
      pageName="OrderSuggestions"
      title="order-suggestion.order-suggestions.title"
      [status]="status()"
      [templates]="suggestions()"
      (retry)="load()"
    />
  `,
})
export class OrderSuggestionsPage {
  private readonly destroyRef = inject(DestroyRef);
  private readonly orderSuggestions = inject(OrderSuggestions);
  private readonly store = inject(Store);
  private readonly isWide = inject(ScreenDimensionService).upLg;
  /**
   * Kept outside the subscription so that a retry opens the same week. It is null when the address
   * names none.
   */
  private week: string | null = null;

  protected readonly suggestions = signal<readonly OrderTemplate[]>([]);
  protected readonly status = signal<'loading' | 'loaded' | 'failed'>('loading');

  constructor() {
    // A notification may lead from one week to another.
    inject(ActivatedRoute)
      .paramMap.pipe(takeUntilDestroyed())
      .subscribe((address) => {
        this.week = address.get('weekNumber');
        // The route gives its parameters as soon as somebody subscribes, so this is the first load
        // as well.
        this.load();
      });
  }

  protected load(): void {
    this.status.set('loading');
    this.orderSuggestions
      .getSuggestions()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (suggestions) => {
          this.suggestions.set(suggestions);
          this.status.set('loaded');
          // Phones begin with the list.
          const opened = this.isWide() || this.week ? findSuggestion(suggestions, this.week) : null;
          // Null is sent too, since the store may still hold a template chosen on another page. A
          // week in the address opens its suggestion on phones as well.
          this.store.dispatch(ordersTemplateSelect(opened ?? null));
        },
        // Only the status changes: suggestions from an earlier load stay in their signal.
        error: () => this.status.set('failed'),
      });
  }
}
