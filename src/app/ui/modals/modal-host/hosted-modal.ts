/*
 * Turns an open entry of the store into a visible dialog. An effect takes the entry, finds its
 * definition by id, loads the code of the content and then puts content, frame and inputs into one
 * signal. A load that fails closes the entry and offers a reload, while an error in making the
 * frame or the inputs goes to `fail`, which closes, tells the user and reports.
 */
import { Component, effect, ErrorHandler, inject, input, signal, Type } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { AlertService } from '#app/core/messages/alert-service';
import { MODAL_DEFINITIONS, ModalDefinition, ModalDefinitions, ModalFrameOptions } from '../modal-definition';
import { ModalService } from '../modal-service';
import { ModalComponent } from '../modal/modal';
import { ModalEntry } from '../store';
import { UnsavedDialog } from '../unsaved-dialog';
import { ModalContent } from './modal-content';

interface ShownModal {
  content: Type<unknown>;
  frame: ModalFrameOptions;
  inputs: object;
}

/** One open dialog. When it can't be shown, it closes its entry and says so. */
@Component({
  selector: 'kav-hosted-modal',
  imports: [ModalComponent, ModalContent, TranslatePipe],
  templateUrl: './hosted-modal.html',
})
export class HostedModal {
  private readonly alertService = inject(AlertService);
  private readonly definitions = inject(MODAL_DEFINITIONS);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly loadFailure = inject(LoadFailureService);
  private readonly modalService = inject(ModalService);
  private readonly unsavedDialog = inject(UnsavedDialog);

  readonly entry = input.required<ModalEntry>();

  protected readonly shown = signal<ShownModal | null>(null);

  constructor() {
    // A new entry object for the same id runs `show` again, so changed data makes new inputs.
    effect(() => void this.show(this.entry()));
  }

  protected close(): void {
    this.modalService.toggleModal(this.entry().id, false);
  }

  /** Its question was about the page that has gone. Only changes are still asked about, where the page has not done so. */
  protected leave(): void {
    if (this.unsavedDialog.exists()) void this.unsavedDialog.mayLeave();
    else this.close();
  }

  protected fail(error: unknown): void {
    this.close();
    this.alertService.say('error', 'ui.modal.failed');
    this.errorHandler.handleError(error);
  }

  private async show({ id, data }: ModalEntry): Promise<void> {
    const { load, frame, inputs } = this.definitions[
      id as keyof ModalDefinitions
    ] as ModalDefinition<unknown>;
    let content: Type<unknown>;
    // Only the loading stands in this block: a rejection here means that the code did not arrive.
    // Errors of the definition's own functions are caught further down and reported.
    try {
      content = await this.loadFailure.load(load);
    } catch {
      this.close();
      return this.loadFailure.offerReload();
    }
    try {
      // Data is null where the opener gave none, so an `inputs` that destructures `{ itemUrl }`
      // throws here, before anything is set.
      this.shown.set({ content, frame: frame(data), inputs: inputs(data, id) });
    } catch (error) {
      this.fail(error);
    }
  }
}
