import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { injectTexts } from '#app/core/language/texts';
import { BasePage, PageContent } from '#app/layout/index';
import { AlertComponent } from '#app/ui/alert/alert';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { RadioComponent } from '#app/ui/radio/radio';
import type { PriceFileType } from './price-files';
import { PriceJobs } from './price-jobs';

const texts = 'distributor.manage-prices-page.';

/** Prices of many products at once: a table to fill in, and the way back for it. */
@Component({
  selector: 'kav-theme-nx-manage-pricing',
  imports: [
    AlertComponent,
    BackButton,
    BasePage,
    ButtonComponent,
    NgTemplateOutlet,
    PageContent,
    RadioComponent,
    TranslatePipe,
  ],
  providers: [PriceJobs],
  templateUrl: './manage-prices-page.html',
  styleUrl: './manage-prices-page.css',
})
export class ManagePricesPage {
  private readonly modalService = inject(ModalService);
  private readonly textOf = injectTexts();
  protected readonly jobs = inject(PriceJobs);

  protected readonly texts = texts;
  protected readonly fileTypes: readonly { type: PriceFileType; title: string }[] = [
    { type: 'template', title: `${texts}blank-template` },
    { type: 'latest', title: `${texts}latest-prices` },
  ];
  protected readonly fileType = signal<PriceFileType>('template');
  protected readonly file = signal<File | null>(null);
  protected readonly errors = computed(() =>
    this.jobs.errors().map(({ code, label }) => {
      const key = `${texts}errors.${code}`;
      const text = this.textOf(key, { label });
      // A newer server may know more reasons.
      return text && text !== key ? text : this.textOf(`${texts}errors.other`, { label });
    }),
  );

  /** Also a file that is chosen again: it may have been mended meanwhile. */
  protected take(chooser: HTMLInputElement): void {
    const [file] = chooser.files ?? [];
    chooser.value = '';
    if (!file) return;
    this.file.set(file);
    this.jobs.abandon();
  }

  protected upload(): void {
    const file = this.file();
    if (file) this.jobs.upload(file);
  }

  protected showPrices(): void {
    this.modalService.toggleModal(ModalId.distributorPricesTableModal, true, this.jobs.pricelist());
  }
}
