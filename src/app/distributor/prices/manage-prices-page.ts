/*
 * Lets a distributor fetch a price file, send it back filled in, and read what was wrong with it.
 * The page keeps the chosen kind of file and the file itself, while PriceJobs, provided here, does
 * the work and holds progress, errors and price list. Errors are translated and drawn in steps, as
 * a long list is scrolled. While a file is being sent, both leaving the route and unloading the
 * page are held up by a question.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { CanComponentDeactivate } from '#app/core/guards/can-deactivate-guard';
import { injectCodeTexts, injectTexts } from '#app/core/language/texts';
import { signInPage } from '#app/core/routing/sign-in-page';
import { askBeforeUnload } from '#app/core/session/ask-before-unload';
import { BasePage, PageContent } from '#app/layout/index';
import { AlertComponent } from '#app/ui/alert/alert';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { EndWatch } from '#app/ui/paged-list/end-watch';
import { RadioComponent } from '#app/ui/radio/radio';
import type { PriceFileType } from './price-files';
import { PriceJobs } from './price-jobs';

const texts = 'distributor.manage-prices-page.';
/** A file with the wrong codes is wrong in thousands of lines. So many more are drawn as somebody comes near them. */
const errorStep = 60;

/** Prices of many products at once: a table to fill in, and the way back for it. */
@Component({
  selector: 'kav-theme-nx-manage-pricing',
  imports: [
    AlertComponent,
    BackButton,
    BasePage,
    ButtonComponent,
    EndWatch,
    NgTemplateOutlet,
    PageContent,
    RadioComponent,
    TranslatePipe,
  ],
  providers: [PriceJobs],
  templateUrl: './manage-prices-page.html',
  styleUrl: './manage-prices-page.css',
})
export class ManagePricesPage implements CanComponentDeactivate {
  private readonly modalService = inject(ModalService);
  private readonly codeTextOf = injectCodeTexts();
  private readonly textOf = injectTexts();
  protected readonly jobs = inject(PriceJobs);

  protected readonly texts = texts;
  protected readonly fileTypes: readonly { type: PriceFileType; title: string }[] = [
    { type: 'template', title: `${texts}blank-template` },
    { type: 'latest', title: `${texts}latest-prices` },
  ];
  protected readonly fileType = signal<PriceFileType>('template');
  protected readonly file = signal<File | null>(null);
  /**
   * Falls back to one step whenever the jobs hand over a new list of errors, so a long scroll
   * through the old list does not make the next one draw as much.
   */
  private readonly errorLimit = linkedSignal({ source: this.jobs.errors, computation: () => errorStep });
  /**
   * Cuts before it translates, so that only the lines to be drawn cost a lookup. A line without a
   * label gets the general failure text as its fallback.
   */
  private readonly errors = computed(() =>
    this.jobs
      .errors()
      .slice(0, this.errorLimit())
      .map(({ code, label }) => {
        // A newer server may know more reasons, or name none.
        const other = this.textOf(label ? `${texts}errors.other` : 'shared.errors.request-failed', { label });
        return this.codeTextOf(`${texts}errors.${code}`, other, { label });
      }),
  );
  protected readonly firstErrors = computed(() => this.errors().slice(0, errorStep));
  /**
   * Starts where firstErrors ends. Of 150 errors at a limit of 120, the first 60 stand there and
   * 60 here, and hasMoreErrors is true; after another step 90 stand here and it is false.
   */
  protected readonly furtherErrors = computed(() => this.errors().slice(errorStep));
  protected readonly hasMoreErrors = computed(() => this.errors().length < this.jobs.errors().length);

  constructor() {
    askBeforeUnload(() => this.isSending());
  }

  /** Nothing goes on after the session is over. */
  async canDeactivate(_: string, nextUrl: string): Promise<boolean> {
    // The sign-in page is let through without a question, even while a file is being sent.
    if (!this.isSending() || nextUrl.startsWith(signInPage)) return true;
    const answer = await this.modalService.ask(ModalId.confirmationModelCommon, {
      title: `${texts}upload.leave.title`,
      content: `${texts}upload.leave.content`,
      cancel: `${texts}upload.leave.go`,
      confirm: `${texts}upload.leave.stay`,
    });
    // The buttons are the other way round: to agree is to stay, to cancel is to go. Only an
    // explicit no lets the user leave; a dialog that closes without an answer keeps him here.
    return answer?.isAgreed === false;
  }

  /** Also a file that is chosen again: it may have been mended meanwhile. */
  protected take(chooser: HTMLInputElement): void {
    const [file] = chooser.files ?? [];
    // A browser reports no change when the same file is chosen twice, unless the field was emptied
    // in between. The file is taken out first, since emptying the field also empties its list.
    chooser.value = '';
    if (!file) return;
    this.file.set(file);
    // What the jobs hold belongs to the file before. A chooser that was closed without a file
    // returns earlier and leaves it alone.
    this.jobs.abandon();
  }

  protected upload(): void {
    const file = this.file();
    if (file) this.jobs.upload(file);
  }

  protected showPrices(): void {
    this.modalService.toggleModal(ModalId.distributorPricesTableModal, true, this.jobs.pricelist());
  }

  protected drawMoreErrors(): void {
    this.errorLimit.update((limit) => limit + errorStep);
  }

  private isSending(): boolean {
    return this.jobs.progress() === 'sending';
  }
}
