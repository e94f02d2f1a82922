import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { PaperChoice } from '#app/order-history/index';
import { OpenOrder } from '../dialog/open-order';
import { OrderPapers, papersOf } from './order-papers';

/** Takes the place of the order's details, for those who need its invoice or delivery notes. */
@Component({
  selector: 'kav-order-documents',
  imports: [ButtonComponent, PaperChoice, TranslatePipe],
  templateUrl: './order-documents.html',
})
export class OrderDocuments {
  private readonly open = inject(OpenOrder);
  private readonly orderPapers = inject(OrderPapers);
  private readonly listedAt = Date.now();

  protected readonly papers = computed(() =>
    papersOf(this.open.stored(), this.open.rules.listsDeliveryPapers),
  );
  protected readonly names = computed(() => this.papers().map(({ name }) => name));
  protected readonly ticked = signal<readonly string[]>([]);

  /** Names of invoices hold the time, and an ending that says nothing to customers. */
  protected readonly shownName = (name: string): string => {
    const isShort = this.open.surroundings().appSettings.allowToDownloadInvoicesDocument;
    return isShort ? name.replace(/\.[^.]*$/, '').replaceAll(':', '_') : name;
  };

  protected back(): void {
    this.open.showsDocuments.set(false);
  }

  protected download(): void {
    const chosen = this.papers().filter(({ name }) => this.ticked().includes(name));
    void this.orderPapers.save(this.open.stored(), chosen, this.listedAt);
    this.open.close();
  }
}
