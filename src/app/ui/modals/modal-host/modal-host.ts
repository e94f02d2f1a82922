import { Component, inject, linkedSignal } from '@angular/core';
import { Store } from '@ngrx/store';
import { MODAL_DEFINITIONS } from '../modal-definition';
import { ModalEntry, selectOpenModals } from '../store';
import { HostedModal } from './hosted-modal';

/** Renders every app-wide dialog while its entry in the store is open. */
@Component({
  selector: 'kav-modal-host',
  imports: [HostedModal],
  template: `
    @for (entry of openEntries(); track entry.id) {
      <kav-hosted-modal [entry]="entry" />
    }
  `,
})
export class ModalHost {
  private readonly definitions = inject(MODAL_DEFINITIONS);
  private readonly entries = inject(Store).selectSignal(selectOpenModals);

  /** In the order in which they were opened, so that the last one lies on top. */
  protected readonly openEntries = linkedSignal<readonly ModalEntry[], ModalEntry[]>({
    source: this.entries,
    computation: (entries, previous) => {
      const earlier = previous?.value.map(({ id }) => id) ?? [];
      const place = ({ id }: ModalEntry) => (earlier.includes(id) ? earlier.indexOf(id) : earlier.length);
      return entries.filter(({ id }) => id in this.definitions).sort((a, b) => place(a) - place(b));
    },
  });
}
