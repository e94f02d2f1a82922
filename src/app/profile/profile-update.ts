/*
 * Puts a question to the user with the title and text it is given, and on an answer closes the
 * dialog and leaves for a home page. Which page that is gets settled once, when the component is
 * created.
 */
import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** Says what has been changed in the profile. */
@Component({
  selector: 'kav-profile-update-modal',
  imports: [Question],
  template: `
    <kav-question
      confirm="account.new-activation.back-to-home"
      [text]="content()"
      [title]="title()"
      (answered)="goHome()"
    />
  `,
})
export class ProfileUpdate {
  /**
   * True only where the country begins with ordering and the DashboardHomePage feature is on as
   * well. A false first half ends the matter, and FeaturesService is not injected here.
   */
  private readonly hasOrderingPage =
    injectCountryRules().beginsWithOrdering && inject(FeaturesService).DashboardHomePage;
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);

  readonly title = input.required<string>();
  readonly content = input.required<string>();

  protected goHome(): void {
    this.modalService.toggleModal(ModalId.profileUpdate, false);
    void this.router.navigateByUrl(this.hasOrderingPage ? '/ordering' : '/');
  }
}
