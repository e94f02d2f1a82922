import { Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { Loader, LoaderV2 } from '#app/core/loader/loader';
import { ModalHost } from '#app/ui/modals/modal-host/modal-host';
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
    <kav-modal-host />
    <kav-loader />
    <kav-loader-v2 />
  `,
})
export class AppRoot {
  protected readonly faq = inject(FaqVisibility);

  constructor() {
    showFirstPage();
    startUp();
  }
}
