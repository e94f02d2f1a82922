import { Component, computed, inject, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { OpenOrder } from '../dialog/open-order';
import { fileTypeOf, OrderPapers, papersOf } from './order-papers';

/** Takes the place of the order's details, for those who need its invoice or delivery notes. */
@Component({
  selector: 'kav-order-documents',
  imports: [ButtonComponent, CheckboxComponent, TranslatePipe],
  templateUrl: './order-documents.html',
  styleUrl: './order-documents.css',
})
export class OrderDocuments {
  private readonly open = inject(OpenOrder);
  private readonly orderPapers = inject(OrderPapers);
  private readonly listedAt = Date.now();

  protected readonly papers = computed(() => papersOf(this.open.stored(), this.open.configuration === 'QEL'));
  protected readonly ticked = linkedSignal<ReadonlySet<string>>(() => {
    this.papers();
    return new Set();
  });
  protected readonly areAllTicked = computed(() => this.ticked().size === this.papers().length);

  protected tick(name: string, isTicked: boolean): void {
    const others = [...this.ticked()].filter((other) => other !== name);
    this.ticked.set(new Set(isTicked ? [...others, name] : others));
  }

  protected tickAll(): void {
    this.ticked.set(new Set(this.areAllTicked() ? [] : this.papers().map(({ name }) => name)));
  }

  /** Names of invoices hold the time, and an ending that says nothing to customers. */
  protected shownName(name: string): string {
    const isShort = this.open.surroundings().appSettings.allowToDownloadInvoicesDocument;
    return isShort ? name.replace(/\.[^.]*$/, '').replaceAll(':', '_') : name;
  }

  protected readonly fileTypeOf = fileTypeOf;

  protected back(): void {
    this.open.showsDocuments.set(false);
  }

  protected download(): void {
    const chosen = this.papers().filter(({ name }) => this.ticked().has(name));
    void this.orderPapers.save(this.open.stored(), chosen, this.listedAt);
    this.open.close();
  }
}
