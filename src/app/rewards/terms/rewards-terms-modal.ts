/*
 * Shows the terms of the rewards and handles both answers. Declining closes the dialog and leads
 * to the start page. Agreeing sends the acceptance and, after success, marks it on the user in the
 * store; the dialog is not closed here then but by the subscription in `askForRewardTerms`.
 */
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { UserService } from '#app/auth/index';
import { authUserEdit } from '#app/core/auth-state/actions';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { ButtonComponent } from '#app/ui/button/button';
import type { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/**
 * The translated terms go in through `innerHTML` so that markup in them takes effect; Angular
 * sanitises it on binding. The `tabindex` lets the text take the focus, so that it can be scrolled
 * by keyboard.
 */
@Component({
  selector: 'kav-rewards-terms-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'shared.modals.rewards.terms.title' | translate }}</h2>
    </header>
    <div
      class="modal__content stack"
      tabindex="0"
      [innerHTML]="'shared.modals.rewards.terms.content' | translate"
    ></div>
    <footer class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded bordered"
        [caption]="'shared.modals.rewards.terms.decline' | translate"
        (kavClick)="closeRequested()"
      />
      <kav-button
        buttonType="button"
        modifier="rounded common"
        [caption]="'shared.modals.rewards.terms.agree' | translate"
        (kavClick)="agree()"
      />
    </footer>
  `,
})
export class RewardsTermsModal implements ClosingContent {
  private readonly alertService = inject(AlertService);
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly userService = inject(UserService);
  private readonly user = this.store.selectSignal(selectAuthUser);

  /** Who closes the terms has not accepted them. */
  closeRequested(): void {
    // Closed directly and not left to the navigation, whose outcome is not awaited.
    this.modalService.toggleModal(ModalId.rewardsTermsAndConditions, false);
    void this.router.navigateByUrl('/');
  }

  /** The page below closes the terms once they count as accepted. After a failure they stay. */
  protected agree(): void {
    // The store learns of the acceptance only after the request has succeeded. The empty error
    // handler keeps RxJS from reporting an error that comes through as unhandled.
    this.userService
      .acceptRewardTerms()
      .pipe(tellFailure(this.alertService))
      .subscribe({ next: () => this.noteAcceptance(), error: () => undefined });
  }

  /**
   * Builds a copy, since objects in the store must not be changed in place, and keeps the other
   * fields of user and contact. Without a user, as after signing out during the request, there is
   * nothing to note.
   */
  private noteAcceptance(): void {
    const user = this.user();
    if (!user) return;
    this.store.dispatch(authUserEdit({ ...user, contact: { ...user.contact, isRewardTermsAccepted: true } }));
  }
}
