import { Location } from '@angular/common';
import { booleanAttribute, Component, inject, input, output, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { FeaturesService } from '#app/core/features/features-service';
import { wayBack } from '#app/core/router-state/left-place';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { Breadcrumbs } from '../breadcrumbs/breadcrumbs';

/** Leads back from a page, and beside it says where the page sits. Without an input it goes to the page above. */
@Component({
  selector: 'kav-back-button',
  imports: [Breadcrumbs, Icon, TranslatePipe],
  template: `
    <div class="back">
      <button
        class="back__go-back"
        type="button"
        [attr.aria-label]="showButtonOnly() ? ('shared.back-button' | translate) : null"
        [attr.data-tracking]="tracking"
        [class.back__go-back--only]="showButtonOnly()"
        (click)="navigateByUrl()"
      >
        <kav-icon name="back" />
        @if (!showButtonOnly()) {
          <span>{{ 'shared.back-button' | translate }}</span>
        }
      </button>
      @if (!showButtonOnly() && !hideBreadcrumbs()) {
        <kav-breadcrumbs
          class="page__wide"
          [additionalText]="additionalText()"
          [disabled]="disabled()"
          [label]="customLabel()"
        />
      }
    </div>
  `,
  styleUrl: './back-button.css',
  encapsulation: ViewEncapsulation.None,
})
export class BackButton {
  private readonly featuresService = inject(FeaturesService);
  private readonly location = inject(Location);
  private readonly router = inject(Router);

  readonly backLink = input<string>();
  /** One step back in the browser's history. */
  readonly fromHistory = input(false, { transform: booleanAttribute });
  /** The page goes back by itself, in answer to `beforeAction`. */
  readonly customAction = input(false, { transform: booleanAttribute });
  readonly showButtonOnly = input(false, { transform: booleanAttribute });
  readonly hideBreadcrumbs = input(false, { transform: booleanAttribute });
  /** For the trail: the page's title, whether its items are links, and what follows each of them. */
  readonly customLabel = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly additionalText = input('');
  readonly beforeAction = output();

  protected readonly tracking = trackingData('icon_click', 'Back Button', 'Header');

  protected navigateByUrl(): void {
    if (this.customAction()) return this.beforeAction.emit();
    if (this.fromHistory()) return this.goBackInHistory();
    void this.router.navigateByUrl(this.target(), { info: wayBack, replaceUrl: true });
  }

  private goBackInHistory(): void {
    this.beforeAction.emit();
    if (this.hasPageBefore()) this.location.back();
    else void this.router.navigateByUrl(this.target(), { info: wayBack, replaceUrl: true });
  }

  /** Whoever came by a link from outside would leave the client. A replaced page is none to go back to. */
  private hasPageBefore(): boolean {
    const { navigation } = window as { navigation?: { canGoBack: boolean } };
    const last = this.router.lastSuccessfulNavigation();
    return navigation?.canGoBack ?? Boolean(last?.previousNavigation && !last.extras.replaceUrl);
  }

  private target(): string {
    const backLink = this.backLink();
    if (backLink && backLink !== '/') return backLink;
    if (this.featuresService.DashboardHomePage) return '/ordering';
    const segments = this.location.path().split(/[/?#]/);
    const isIn = (segment: string) => segments.includes(segment);
    if (isIn('tlp') && (isIn('on-going') || isIn('history'))) return '/performance/tlp';
    return isIn('tlp') || isIn('promotion-tracking') ? '/performance' : '/';
  }
}
