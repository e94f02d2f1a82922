import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { FeaturesService } from '#app/core/features/features-service';
import { pathOf } from '#app/core/routing/path-of';
import { StandingPage } from '#app/core/router-state/standing-page';
import { selectCurrentLanguage, selectStoreSettings } from '#app/core/settings/selectors';

/** The help tab shows on the home page and after an order, unless a chat bot answers there. */
@Service()
export class FaqVisibility {
  private readonly features = inject(FeaturesService);
  private readonly language = inject(Store).selectSignal(selectCurrentLanguage);
  private readonly storeSettings = inject(Store).selectSignal(selectStoreSettings);
  private readonly standingPage = inject(StandingPage);
  private readonly path = computed(() => pathOf(this.standingPage.url()));

  readonly isFaqIconEnable = computed(
    () =>
      (this.path() === '/home' || this.path().includes('/thank-you')) &&
      !this.features.EnableChatBot &&
      Boolean(this.storeSettings()?.showFAQWhenChatBotNotActivated),
  );
  readonly isFaqTextTopDown = computed(() => this.language()?.code === 'zh-CN');
}
