/*
 * Leads through adding or removing a child account in one dialog. Whether there is a contact
 * decides the task, and whether something is done decides if the question or its completion is
 * shown; the step is computed from these two and never set by itself. A new account is handled by
 * the inner form, which reports a name when it has finished, while a removal runs here through
 * `ChildAccounts`. Both end in `finish()`.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ChildContact } from '#app/api/child-contacts/types';
import { fullName } from '#app/core/language/names-and-places';
import { ButtonComponent } from '#app/ui/button/button';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ChildAccounts } from './child-accounts';
import { NewChildAccount } from './new-child-account';

/**
 * The prefix of the translation keys; the template adds the step and the part to it.
 */
const texts = 'shared.modals.manage-child-account.';

/** Creates an account under that of the user, or takes one away. */
@Component({
  selector: 'kav-theme-manage-child-account-modal',
  imports: [ButtonComponent, MarkedText, NewChildAccount, TranslatePipe],
  template: `
    @if (step() === 'create') {
      <kav-new-child-account (created)="finish($event)" />
    } @else {
      <header class="modal__head">
        <h2 class="modal__title">
          @switch (step()) {
            @case ('create-completed') {
              {{ texts + 'create-completed.title' | translate }}
            }
            @case ('remove') {
              {{ texts + 'remove.title' | translate: { name: name() } }}
            }
            @default {
              {{ texts + 'remove-completed.title' | translate: { name: name() } }}
            }
          }
        </h2>
      </header>
      <div class="modal__content">
        @switch (step()) {
          @case ('create-completed') {
            <p>
              <kav-marked-text [text]="texts + 'create-completed.first-part'" [values]="{ name: name() }" />
            </p>
          }
          @case ('remove') {
            <p>{{ texts + 'remove.first-part' | translate }}</p>
            <p>{{ texts + 'remove.second-part' | translate }}</p>
          }
          @default {
            <p>{{ texts + 'remove-completed.content' | translate: { name: name() } }}</p>
          }
        }
      </div>
      <footer class="modal__foot">
        @if (step() === 'remove') {
          <kav-button
            buttonType="button"
            modifier="rounded bordered responsive"
            pageName="manage-account"
            [caption]="texts + 'buttons.delete-account' | translate"
            [disabled]="isBusy()"
            (kavClick)="removeChildAccount()"
          />
        }
        <kav-button
          buttonType="button"
          modifier="rounded common responsive"
          pageName="manage-account"
          [caption]="texts + (step() === 'remove' ? 'buttons.keep-account' : 'buttons.back') | translate"
          (kavClick)="close()"
        />
      </footer>
    }
  `,
})
export class ManageChildAccountModal {
  private readonly childAccounts = inject(ChildAccounts);
  private readonly modalService = inject(ModalService);

  /** To be removed; without one, a new account is asked for. */
  readonly childContact = input<ChildContact>();

  protected readonly texts = texts;
  /**
   * Disables the button for removal while a request runs, so that a second press does not send
   * another.
   */
  protected readonly isBusy = signal(false);
  /**
   * Is `null` until the task has succeeded, then holds the name for the closing text.
   */
  private readonly done = signal<{ name: string } | null>(null);
  /**
   * Yields one of four steps. With a contact it is 'remove' and, once `done` is set,
   * 'remove-completed'; without one it is 'create' and then 'create-completed'. The contact must
   * therefore stay set after the removal, or the dialog would speak of a creation.
   */
  protected readonly step = computed(() => {
    const task = this.childContact() ? 'remove' : 'create';
    return this.done() ? (`${task}-completed` as const) : task;
  });
  /**
   * The reported name goes first, because after a creation there is no contact to take one from.
   * Before a removal is done, the name comes from the contact.
   */
  protected readonly name = computed(() => this.done()?.name ?? fullName(this.childContact()));

  protected close(): void {
    this.modalService.toggleModal(ModalId.manageChildAccount, false);
  }

  protected finish(name: string): void {
    // Setting the name is what moves the dialog on to its completed step.
    this.done.set({ name });
  }

  protected async removeChildAccount(): Promise<void> {
    const contact = this.childContact();
    // The contact is optional by its type, and a press can arrive before the button has been drawn
    // as disabled.
    if (!contact || this.isBusy()) return;
    this.isBusy.set(true);
    // A failed removal answers `false` and has raised its alert already. The dialog then stays at
    // 'remove', where the user can press again or keep the account.
    if (await this.childAccounts.remove(contact)) this.finish(this.name());
    // Reached after success and failure alike, since `remove()` turns a failed request into
    // `false` instead of rejecting.
    this.isBusy.set(false);
  }
}
