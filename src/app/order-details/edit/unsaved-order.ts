import { effect, inject, Service, signal } from '@angular/core';
import type { CanDeactivateFn } from '@angular/router';
import { signInPage } from '#app/core/routing/sign-in-page';
import { askBeforeUnload } from '#app/core/session/ask-before-unload';
import { StoreService } from '#app/core/store/store-service';
import type { ModalId } from '#app/ui/modals/modal-id';
import { selectModalEntry } from '#app/ui/modals/store/index';

/** A dialog that asks about unsaved changes before it closes. */
interface EditingDialog {
  id: ModalId;
  closeRequested(): Promise<void>;
}

/**
 * The open order, while it has changes that nobody has saved. Whatever leads away from it asks here first. The prices of
 * a distributor's product are kept in the same way.
 */
@Service()
export class UnsavedOrder {
  private readonly storeService = inject(StoreService);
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
    return dialog !== null && Boolean(this.storeService.getSelector(selectModalEntry(dialog.id))?.isOpened);
  }

  /** Whether the order may be left: one with unsaved changes first asks what becomes of them. */
  mayLeave(): Promise<boolean> {
    return (this.question ??= this.ask().finally(() => (this.question = undefined)));
  }

  private async ask(): Promise<boolean> {
    if (this.exists()) await this.dialog()?.closeRequested();
    return !this.exists();
  }
}

/** For pages with a dialog that changes orders. Nobody can save any more once the session is over. */
export const mayLeaveOrder: CanDeactivateFn<unknown> = (_, __, ___, { url }) =>
  url.startsWith(signInPage) || inject(UnsavedOrder).mayLeave();
