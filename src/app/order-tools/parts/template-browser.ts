import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  DOCUMENT,
  inject,
  Injector,
  input,
  output,
} from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { FeaturesService } from '#app/core/features/features-service';
import { focusHeading } from '#app/core/navigation/page-heading';
import { selectOnline } from '#app/core/settings/selectors';
import { BasePage, NewOrderLink, PageContent, PageSidebar } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { closeOnRequest } from '#app/ui/float/close-request';
import { NoTooltip } from '#app/ui/no-tooltip';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { ordersTemplateSelect } from '../templates/actions';
import { selectSelectedTemplateView } from '../templates/selectors';
import { TemplateDetails } from './template-details';
import { TemplateList } from './template-list';

/**
 * The page of the templates, and that of the suggestions. Wide screens show the selected one beside the list,
 * phones in its place. What can be done with it besides ordering stands between the tags.
 */
@Component({
  selector: 'kav-template-browser',
  hostDirectives: [NoTooltip],
  imports: [
    BackButton,
    BasePage,
    EmptyState,
    FailedLoad,
    NewOrderLink,
    NgTemplateOutlet,
    PageContent,
    PageSidebar,
    TemplateDetails,
    TemplateList,
    TranslatePipe,
  ],
  templateUrl: './template-browser.html',
})
export class TemplateBrowser {
  private readonly document = inject(DOCUMENT);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly homeUrl = inject(FeaturesService).DashboardHomePage ? '/ordering' : '/';
  protected readonly isWide = inject(ScreenDimensionService).upLg;

  readonly templates = input.required<readonly OrderTemplate[]>();
  readonly status = input.required<'loading' | 'loaded' | 'failed'>();
  readonly pageName = input.required<'OrderTemplates' | 'OrderSuggestions'>();
  /** Translation keys. */
  readonly title = input.required<string>();
  readonly emptyTitle = input.required<string>();
  readonly emptyText = input.required<string>();
  readonly retry = output();

  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly selected = this.store.selectSignal(selectSelectedTemplateView);
  protected readonly showsList = computed(() => this.isWide() || !this.selected());

  constructor() {
    inject(DestroyRef).onDestroy(() => this.select(null));
    closeOnRequest(
      () => !this.showsList(),
      () => this.open(null),
    );
  }

  private select(template: OrderTemplate | null): void {
    this.store.dispatch(ordersTemplateSelect(template));
  }

  protected goBack(): void {
    if (this.showsList()) void this.router.navigateByUrl(this.homeUrl);
    else this.open(null);
  }

  /** On phones the template is a page of its own. */
  protected open(template: OrderTemplate | null): void {
    this.select(template);
    if (!this.isWide()) afterNextRender(() => focusHeading(this.document), { injector: this.injector });
  }
}
