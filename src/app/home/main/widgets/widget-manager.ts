/*
 * Builds the home page from the widget set in the store and loads the component of each widget
 * separately. The outer component may add a place for recommendations, then drops the widgets that
 * it has no loader for and the one that the insight selector returns. What remains goes in order
 * to the inner component, which shows a skeleton until its component is there. Both use the same
 * map: the outer one filters by its keys, so that the inner one can call the entry without a
 * check.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { type HomePageWidget, HomePageWidgetType } from '#app/api/cms/types';
import { FeaturesService } from '#app/core/features/features-service';
import { selectWidgetSet, selectWidgetsPending } from '#app/marketing/index';
import { lazyComponent } from '#app/ui/lazy-component';
import { selectInsightBeforeOrder } from '../insight-first';
import { customerComponentsMap } from './customer-components';

/** One part of the home page, which loads by itself. */
@Component({
  selector: 'kav-home-widget',
  imports: [NgComponentOutlet],
  template: `
    @if (component()) {
      <ng-container *ngComponentOutlet="component(); inputs: { widgetData: widget() }" />
    } @else {
      <div [class]="'skeleton ' + widget().type"></div>
    }
  `,
  styles: `
    .skeleton {
      block-size: 10rem;
    }
    /* Cards of products are the highest. */
    .KavPopularProductsWidget {
      block-size: 24rem;
    }
  `,
})
export class HomeWidget {
  readonly widget = input.required<HomePageWidget>();
  /**
   * The widget is read inside the callback, because a required input has no value yet while the
   * fields are set up.
   */
  protected readonly component = lazyComponent(
    () => true,
    () => customerComponentsMap[this.widget().type](),
  );
}

/** What the server has put on the home page, in its order. Kinds that this client does not know are left out. */
@Component({
  selector: 'kav-widget-manager',
  imports: [HomeWidget],
  template: `
    @for (widget of widgets(); track widget.type + $index) {
      <kav-home-widget [widget]="widget" />
    } @empty {
      @if (isPending()) {
        <div class="skeleton"></div>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-8);
    }
    .skeleton {
      block-size: 8rem;
    }
  `,
})
export class WidgetManager {
  private readonly features = inject(FeaturesService);
  private readonly insightBeforeOrder = inject(Store).selectSignal(selectInsightBeforeOrder);
  private readonly widgetSet = inject(Store).selectSignal(selectWidgetSet);

  /**
   * Matters only while the list is empty, so widgets already shown stay during another load.
   */
  protected readonly isPending = inject(Store).selectSignal(selectWidgetsPending);
  protected readonly widgets = computed(() => {
    const set = this.widgetSet();
    const widgets = set ? this.withRecommendations(set.widgets) : [];
    // `Object.hasOwn` also turns away names that every object inherits, such as `toString`. The
    // insight is compared by identity, so a copy of it would stay in the list.
    return widgets.filter(
      (widget) => Object.hasOwn(customerComponentsMap, widget.type) && widget !== this.insightBeforeOrder(),
    );
  });

  /** Recommendations need a place, also where the server has planned none. */
  private withRecommendations(widgets: readonly HomePageWidget[]): readonly HomePageWidget[] {
    const { EnableProductRecommendation, EnableProductRecommendationOnHomePage } = this.features;
    const isWanted = EnableProductRecommendation && EnableProductRecommendationOnHomePage;
    const hasPlace = widgets.some(({ type }) => type === HomePageWidgetType.PopularProducts);
    if (!isWanted || hasPlace) return widgets;
    // Without tiles `findIndex` gives -1, so the place is 0 and the widget comes first. With tiles
    // at index 1 the place is 2, right behind them.
    const place = widgets.findIndex(({ type }) => type === HomePageWidgetType.Tiles) + 1;
    return widgets.toSpliced(place, 0, { type: HomePageWidgetType.PopularProducts });
  }
}
