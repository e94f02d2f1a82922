/*
 * Shows an edge tab on the page that counts as home and opens the tutorials modal on a click. The
 * path of the standing page and a country rule together decide whether the tab is there.
 */
import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { pathOf } from '#app/core/routing/path-of';
import { StandingPage } from '#app/core/router-state/standing-page';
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
  private readonly standingPage = inject(StandingPage);
  /**
   * Read once at construction; only the URL makes the tab come and go later.
   */
  private readonly beginsWithOrdering = injectCountryRules().beginsWithOrdering;

  /**
   * `/ordering` qualifies whatever the country. `/home` does so only where `beginsWithOrdering` is
   * falsy, so with the rule set `/home` shows no tab.
   */
  protected readonly isOnHomePage = computed(() => {
    const path = pathOf(this.standingPage.url());
    return path === '/ordering' || (path === '/home' && !this.beginsWithOrdering);
  });

  protected showTutorialPopup(): void {
    this.modalService.toggleModal(ModalId.tutorials, true);
  }
}
