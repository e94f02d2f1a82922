/*
 * Shows the full text of the terms or the privacy policy in a modal that serves three cases: plain
 * reading, accepting a new version, and a registration. The inputs tell which case it is, and
 * closing means something different in each. For a new version, refusals are counted by
 * LegalAcceptance; for a registration they are counted here, and the answer is handed over as data
 * of the modal.
 */
import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { writeLocal } from '#app/core/dates/date-reading';
import { LegalAgreementService } from '#app/legal/index';
import { ButtonComponent } from '#app/ui/button/button';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { LegalAcceptance } from '../legal-acceptance';
import { LegalChoice } from '../legal-choice/legal-choice';
import { LegalKind, legalKinds } from '../legal-kind';

/** The whole terms of use or privacy policy: to read, or to accept a new version or a registration. */
@Component({
  selector: 'kav-legal-document',
  imports: [ButtonComponent, FailedLoad, LegalChoice, TranslatePipe],
  templateUrl: './legal-document.html',
  styleUrl: './legal-document.css',
  encapsulation: ViewEncapsulation.None,
})
export class LegalDocumentModal implements ClosingContent {
  private readonly legalAcceptance = inject(LegalAcceptance);
  protected readonly legalAgreementService = inject(LegalAgreementService);
  private readonly modalService = inject(ModalService);

  readonly kind = input.required<LegalKind>();
  readonly isUpdate = input(false);
  /** "self-registration" leaves the acceptance to the page that has asked. */
  readonly from = input<'self-registration'>();
  readonly isAccepted = input(false);

  /**
   * Counts for the registration only and lives as long as this component, apart from the refusals
   * that LegalAcceptance keeps.
   */
  private isWarned = false;

  protected readonly texts = computed(() => legalKinds[this.kind()]);
  protected readonly document = computed(() => this.legalAcceptance.documents[this.kind()]());

  protected readonly hasFailed = computed(() => this.legalAgreementService.hasFailed(this.texts().operation));
  protected readonly modifiedDate = computed(() => writeLocal(this.document()?.modifiedDate, 'd MMMM yyyy'));

  /**
   * A registration that is not yet accepted treats closing as a refusal. Otherwise a text opened
   * just to read closes. For a new version the first refusal brings the warning, while at the
   * second decline returns false and signs out, so no warning follows.
   */
  closeRequested(): void {
    const { declined, document } = this.texts();
    if (this.from() && !this.isAccepted()) this.decline();
    else if (!this.isUpdate()) this.modalService.toggleModal(document, false);
    else if (this.legalAcceptance.decline(this.kind())) this.modalService.toggleModal(declined, true);
  }

  protected warn(acceptView: boolean): void {
    this.modalService.toggleModal(this.texts().declined, true, { acceptView });
  }

  /** Whoever insists after the warning gets out. */
  protected decline(): void {
    // The first call only warns and leaves the text open; the second closes it with isAccepted
    // false.
    if (!this.isWarned) this.warn(true);
    else this.modalService.toggleModal(ModalId.termsAndConditions, false, { isAccepted: false });
    this.isWarned = true;
  }

  /**
   * Sends nothing to the server: the answer goes out with the closing of the modal.
   */
  protected accept(): void {
    this.modalService.toggleModal(ModalId.termsAndConditions, false, { isAccepted: true });
  }

  /** The terms mark in this way where they speak of the privacy policy. */
  protected followLink(event: Event): void {
    // Looks upwards from the clicked element, so a click on something nested inside the marked
    // link counts too. Other clicks keep their usual effect.
    if (!(event.target as Element).closest('.privacy-policy')) return;
    event.preventDefault();
    // Opened before the terms close, so that one full text stays open throughout: LegalAcceptance
    // holds back its update dialogs while either is.
    this.modalService.toggleModal(ModalId.privacyPolicy, true);
    this.modalService.toggleModal(ModalId.termsAndConditions, false);
  }
}
