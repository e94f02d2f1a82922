import { NgComponentOutlet } from '@angular/common';
import { Component, computed, effect, inject, linkedSignal, signal, Type, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { ClosingContent, MODAL_DEFINITIONS, ModalDefinition, ModalFrameOptions } from '../modal-definition';
import { ModalId } from '../modal-id';
import { ModalService } from '../modal-service';
import { ModalComponent } from '../modal/modal';
import { ModalEntry, selectOpenModals } from '../store';

interface OpenModal {
  id: string;
  content?: Type<unknown>;
  frame: ModalFrameOptions;
  inputs: Record<string, unknown>;
}

/** Renders every app-wide dialog while its entry in the store is open, and loads its code when first opened. */
@Component({
  selector: 'kav-modal-host',
  imports: [ModalComponent, NgComponentOutlet, TranslatePipe],
  templateUrl: './modal-host.html',
})
export class ModalHost {
  private readonly definitions = inject(MODAL_DEFINITIONS);
  private readonly loadFailure = inject(LoadFailureService);
  private readonly modalService = inject(ModalService);
  private readonly entries = inject(Store).selectSignal(selectOpenModals);

  /** In the order in which they were opened, so that the last one lies on top. */
  private readonly openEntries = linkedSignal<readonly ModalEntry[], ModalEntry[]>({
    source: this.entries,
    computation: (entries, previous) => {
      const earlier = previous?.value.map(({ id }) => id) ?? [];
      const place = ({ id }: ModalEntry) => (earlier.includes(id) ? earlier.indexOf(id) : earlier.length);
      return entries.filter((entry) => this.definitionOf(entry)).sort((a, b) => place(a) - place(b));
    },
  });
  /** Contents loaded so far. They stay, so that opening one dialog never rebuilds another. */
  private readonly contents = signal<Partial<Record<string, Type<unknown>>>>({});

  protected readonly openModals = computed<OpenModal[]>(() => {
    const contents = this.contents();
    return this.openEntries().map((entry) => {
      const { frame, inputs } = this.definitionOf(entry) as ModalDefinition<unknown>;
      return {
        id: entry.id,
        content: contents[entry.id],
        frame: (typeof frame === 'function' ? frame(entry.data) : frame) ?? {},
        inputs: inputs?.(entry.data) ?? {},
      };
    });
  });

  constructor() {
    effect(() => {
      for (const { id } of this.openEntries()) void this.load(id as ModalId);
    });
  }

  protected close(id: string): void {
    this.modalService.toggleModal(id, false);
  }

  /** Tells whether the content deals with the closing itself. */
  protected ask(content: unknown): boolean {
    const { closeRequested } = (content ?? {}) as Partial<ClosingContent>;
    closeRequested?.call(content);
    return closeRequested !== undefined;
  }

  private async load(id: ModalId): Promise<void> {
    if (untracked(this.contents)[id]) return;
    try {
      const content = await this.definitions[id]?.load();
      this.contents.update((contents) => ({ ...contents, [id]: content }));
    } catch {
      this.close(id);
      this.loadFailure.offerReload();
    }
  }

  private definitionOf(entry: ModalEntry): ModalDefinition | undefined {
    return this.definitions[entry.id as ModalId];
  }
}
