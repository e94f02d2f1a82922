import { effect, inject, Service, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { KavApiAccountService } from '#app/api/account/client';
import type { LegalDocument } from '#app/api/legal-agreements/types';
import { AuthenticationService } from '#app/auth/index';
import { authUserEdit } from '#app/core/auth-state/actions';
import { selectAuthUser, selectUserContact } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectOpenModals } from '#app/ui/modals/store/index';
import { LegalAgreementService } from '#app/legal/index';
import { LegalKind, legalKinds } from './legal-kind';

/** The versions that users have accepted on this device, by user. */
type AcceptedVersions = Record<string, Partial<Record<LegalKind, string>>>;

type AcceptanceField = (typeof legalKinds)[LegalKind]['dateField'] | 'ageConfirmationAcceptedDate';

/** Lets nobody order who has not accepted the present terms and privacy policy or, in some countries, an age. */
@Service()
export class LegalAcceptance {
  private readonly authenticationService = inject(AuthenticationService);
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiAccountService = inject(KavApiAccountService);
  private readonly legalAgreements = inject(LegalAgreementService);
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);

  private readonly user = this.store.selectSignal(selectAuthUser);
  private readonly contact = this.store.selectSignal(selectUserContact);
  private readonly openModals = this.store.selectSignal(selectOpenModals);
  readonly documents: Record<LegalKind, Signal<LegalDocument | null | undefined>> = {
    terms: toSignal(this.legalAgreements.currentTermsAndConditions$, { requireSync: true }),
    privacy: toSignal(this.legalAgreements.currentPrivacyPolicy$, { requireSync: true }),
  };
  private readonly declined = new Set<LegalKind>();

  /** The user is asked for what is missing, as long as the calling component lives. Refusals count anew. */
  watch(): void {
    this.declined.clear();
    effect(() => {
      if (this.featuresService.ShowAgeConfirmation) this.askForAge();
      else (Object.keys(legalKinds) as LegalKind[]).forEach((kind) => this.askFor(kind));
    });
  }

  async accept(kind: LegalKind): Promise<void> {
    const reply =
      kind === 'terms'
        ? this.kavApiAccountService.acceptTermsAndConditions({ ovaroTermsAndConditionsAcceptedDate: null })
        : this.kavApiAccountService.acceptPrivacyPolicy({ ovaroPrivacyPolicyAcceptedDate: null });
    const { acceptedDate } = await firstValueFrom(reply);
    this.declined.delete(kind);
    this.rememberVersion(kind);
    this.remember(legalKinds[kind].dateField, acceptedDate);
  }

  async confirmAge(): Promise<void> {
    this.remember(
      'ageConfirmationAcceptedDate',
      await firstValueFrom(this.kavApiAccountService.acceptAgeConfirmation()),
    );
  }

  /** Tells whether the user may think again. The second refusal ends the session. */
  decline(kind: LegalKind): boolean {
    const isFirst = !this.declined.has(kind);
    this.declined.add(kind);
    if (!isFirst) this.signOut();
    return isFirst;
  }

  signOut(): void {
    void this.authenticationService.logout();
  }

  private askFor(kind: LegalKind): void {
    const { dateField, update } = legalKinds[kind];
    const document = this.documents[kind]();
    const contact = this.contact();
    // Nobody can accept a text that has not come, and a server without one shall lock nobody out.
    if (!contact || !document || !(document.content || document.modifiedDate)) return;
    if (isAcceptance(contact[dateField], document)) return;
    if (this.acceptedVersions()[kind] === document.modifiedDate) return;
    // The dialog gives way to the full text, from which the user can come back.
    if (!this.isOpen(update, ModalId.termsAndConditions, ModalId.privacyPolicy)) {
      this.modalService.toggleModal(update, true);
    }
  }

  private askForAge(): void {
    const contact = this.contact();
    if (!contact || contact.ageConfirmationAcceptedDate || this.isOpen(ModalId.ageConfirmationModal)) return;
    this.modalService.toggleModal(ModalId.ageConfirmationModal, true);
  }

  private isOpen(...ids: string[]): boolean {
    return this.openModals().some(({ id }) => ids.includes(id));
  }

  /** The dates are two clocks': an acceptance may look older than its document, and would be asked for for ever. */
  private rememberVersion(kind: LegalKind): void {
    const version = this.documents[kind]()?.modifiedDate;
    const all = { ...readJson<AcceptedVersions>(StorageKey.acceptedDocuments) };
    all[this.userId()] = { ...this.acceptedVersions(), [kind]: version };
    localStorage.setItem(StorageKey.acceptedDocuments, JSON.stringify(all));
  }

  private acceptedVersions(): Partial<Record<LegalKind, string>> {
    return readJson<AcceptedVersions>(StorageKey.acceptedDocuments)?.[this.userId()] ?? {};
  }

  private userId(): string {
    return this.user()?.id ?? '';
  }

  private remember(field: AcceptanceField, date: string | undefined): void {
    const user = this.user();
    if (date && user?.contact) {
      this.store.dispatch(authUserEdit({ ...user, contact: { ...user.contact, [field]: date } }));
    }
  }
}

/** Without the day of the text, any acceptance counts. */
const isAcceptance = (date: string | null | undefined, { modifiedDate }: LegalDocument): boolean =>
  modifiedDate ? Date.parse(date ?? '') > Date.parse(modifiedDate) : Boolean(date);
