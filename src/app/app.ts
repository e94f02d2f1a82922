import { Component, computed, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { Store } from '@ngrx/store';
import { FeaturesService } from '#app/core/features/features-service';
import { Loader, LoaderV2 } from '#app/core/loader/loader';
import { ModalHost } from '#app/ui/modals/modal-host/modal-host';
import { selectModals } from '#app/ui/modals/store/index';
import { FaqIcon } from './layout/faq-icon/faq-icon';
import { TutorialButton } from './layout/tutorial-button/tutorial-button';
import { TutorialComponent } from './layout/tutorial/tutorial';
import { FaqVisibility } from './start/faq-visibility';
import { showFirstPage } from './start/first-page';
import { startUp } from './start/start-up';

@Component({
  selector: 'app-root',
  imports: [FaqIcon, Loader, LoaderV2, ModalHost, RouterOutlet, TutorialButton, TutorialComponent],
  template: `
    @if (faq.isFaqIconEnable()) {
      <kav-faq-icon [isTextTopDown]="faq.isFaqTextTopDown()" />
    }
    <router-outlet />
    @if (hasTutorials) {
      @defer {
        <kav-zub-tutorial-btn />
        <kav-tutorial />
      }
    }
    @defer (when hasDialog()) {
      <kav-modal-host />
    }
    <kav-loader />
    <kav-loader-v2 />
  `,
})
export class AppRoot {
  private readonly modals = inject(Store).selectSignal(selectModals);

  protected readonly faq = inject(FaqVisibility);
  /** The host's code loads with the first dialog. */
  protected readonly hasDialog = computed(() => this.modals().some(({ isOpened }) => isOpened));
  protected readonly hasTutorials = inject(FeaturesService).ShowZubTutorialButton;

  constructor() {
    showFirstPage();
    startUp();
  }
}
