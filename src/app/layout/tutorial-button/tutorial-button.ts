import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** A tab at the edge of the home page that opens the list of tutorials. */
@Component({
  selector: 'kav-zub-tutorial-btn',
  imports: [TranslatePipe],
  template: `
    @if (isOnHomePage()) {
      <button class="edge-tab" type="button" (click)="showTutorialPopup()">
        <span class="edge-tab__text">{{ 'main.main-page.tutorial' | translate }}</span>
      </button>
    }
  `,
  styleUrl: '../edge-tab.css',
  encapsulation: ViewEncapsulation.None,
})
export class TutorialButton {
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly isQel = inject(ConfigurationService).getCurrentConfiguration() === 'QEL';

  /** The home page counts when it is asked for as "/". */
  protected readonly isOnHomePage = computed(() => {
    const url = String(this.router.lastSuccessfulNavigation()?.initialUrl ?? '');
    return url === '/ordering' || (url === '/' && !this.isQel);
  });

  protected showTutorialPopup(): void {
    this.modalService.toggleModal(ModalId.tutorials, true);
  }
}
