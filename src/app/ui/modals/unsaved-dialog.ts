import { effect, inject, Service, signal } from '@angular/core';
import type { CanDeactivateFn } from '@angular/router';
import { Store } from '@ngrx/store';
import { signInPage } from '#app/core/routing/sign-in-page';
import { askBeforeUnload } from '#app/core/session/ask-before-unload';
import type { ModalId } from './modal-id';
import { selectModalEntry } from './store/index';

/** A dialog that asks about unsaved changes before it closes. */
interface EditingDialog {
  id: ModalId;
  closeRequested(): Promise<void>;
}

/** The open dialog while it has changes that nobody has saved, as of an order. Whatever leads away from it asks here first. */
@Service()
export class UnsavedDialog {
  private readonly store = inject(Store);
  private readonly dialog = signal<EditingDialog | null>(null);
  private question?: Promise<boolean>;

  /** For the dialog, while it is made. */
  watch(edit: { hasChanges: () => boolean }, dialog: EditingDialog): void {
    effect((onCleanup) => {
      if (!edit.hasChanges()) return;
      this.dialog.set(dialog);
      onCleanup(() => this.dialog.set(null));
    });
    askBeforeUnload(edit.hasChanges);
  }

  exists(): boolean {
    const dialog = this.dialog();
    return dialog !== null && Boolean(this.store.selectSignal(selectModalEntry(dialog.id))()?.isOpened);
  }

  /** Whether the dialog may be left: one with unsaved changes first asks what becomes of them. */
  mayLeave(): Promise<boolean> {
    return (this.question ??= this.ask().finally(() => (this.question = undefined)));
  }

  private async ask(): Promise<boolean> {
    if (this.exists()) await this.dialog()?.closeRequested();
    return !this.exists();
  }
}

/** For pages whose dialogs change something. Nobody can save any more once the session is over. */
export const mayLeaveDialog: CanDeactivateFn<unknown> = (_, __, ___, { url }) =>
  url.startsWith(signInPage) || inject(UnsavedDialog).mayLeave();
