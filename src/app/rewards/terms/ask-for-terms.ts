import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { distinctUntilChanged } from 'rxjs';
import { UserService } from '#app/auth/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** For the pages below the rewards home: they stay covered until the contact has accepted the terms. */
export function askForRewardTerms(): void {
  const modalService = inject(ModalService);
  const close = () => modalService.toggleModal(ModalId.rewardsTermsAndConditions, false);
  inject(UserService)
    .showRewardsAcceptModal()
    .pipe(distinctUntilChanged(), takeUntilDestroyed())
    .subscribe((isMissing) =>
      isMissing ? modalService.toggleModal(ModalId.rewardsTermsAndConditions, true) : close(),
    );
  inject(DestroyRef).onDestroy(close);
}
