import { computed, inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { filter, map } from 'rxjs';
import { FeaturesService } from '#app/core/features/features-service';
import { selectCurrentLanguage, selectStoreSettings } from '#app/core/settings/selectors';

/** The help tab shows on the home page and after an order, unless a chat bot answers there. */
@Service()
export class FaqVisibility {
  private readonly features = inject(FeaturesService);
  private readonly language = inject(Store).selectSignal(selectCurrentLanguage);
  private readonly storeSettings = inject(Store).selectSignal(selectStoreSettings);
  /** As it was asked for: the home page counts when it is opened as "/". */
  private readonly url = toSignal(
    inject(Router).events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(({ url }) => url),
    ),
    { initialValue: '' },
  );

  readonly isFaqIconEnable = computed(
    () =>
      (this.url() === '/' || this.url().includes('/thank-you')) &&
      !this.features.EnableChatBot &&
      Boolean(this.storeSettings()?.showFAQWhenChatBotNotActivated),
  );
  readonly isFaqTextTopDown = computed(() => this.language()?.code === 'zh-CN');
}
