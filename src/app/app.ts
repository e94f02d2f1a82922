import { Component, computed, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { Store } from '@ngrx/store';
import { Loader, LoaderV2 } from '#app/core/loader/loader';
import { ModalHost } from '#app/ui/modals/modal-host/modal-host';
import { selectModals } from '#app/ui/modals/store/index';
import { FaqIcon } from './layout/faq-icon/faq-icon';
import { FaqVisibility } from './start/faq-visibility';
import { showFirstPage } from './start/first-page';
import { startUp } from './start/start-up';

@Component({
  selector: 'app-root',
  imports: [FaqIcon, Loader, LoaderV2, ModalHost, RouterOutlet],
  template: `
    @if (faq.isFaqIconEnable()) {
      <kav-faq-icon [isTextTopDown]="faq.isFaqTextTopDown()" />
    }
    <router-outlet />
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

  constructor() {
    showFirstPage();
    startUp();
  }
}
