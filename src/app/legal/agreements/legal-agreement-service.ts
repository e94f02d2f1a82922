import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { BehaviorSubject, catchError, EMPTY, filter, Observable, Subscription, switchMap } from 'rxjs';
import { LegalAgreementsApi } from '#app/api/legal-agreements/client';
import type { legalAgreementOperations } from '#app/api/legal-agreements/operations';
import type { LegalDocument } from '#app/api/legal-agreements/types';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';
import { LegalAgreementHub } from './legal-agreement-hub';

type Kind = keyof typeof legalAgreementOperations;

/**
 * Keeps the legal documents in the user's language. Each is loaded when somebody first asks for it, and follows
 * the language from then on. Its stream holds null until it is there, and where it does not exist.
 */
@Service()
export class LegalAgreementService {
  private readonly legalAgreementsApi = inject(LegalAgreementsApi);
  private readonly legalAgreementHub = inject(LegalAgreementHub);
  private readonly store = inject(Store);
  private readonly documents = new Map<Kind, BehaviorSubject<LegalDocument | null>>();
  private readonly followers = new Map<Kind, Subscription>();

  readonly currentTermsAndConditions$ = this.current('getTermsAndConditions');
  readonly currentPrivacyPolicy$ = this.current('getPrivacyPolicy');
  readonly currentCookiePolicy$ = this.current('getCookiePolicy');
  readonly currentCartDisclaimer$ = this.current('getCartDisclaimer');
  readonly currentDisclaimer$ = this.current('getDisclaimer');
  readonly currentOperationProcess$ = this.current('getOperationProcess');
  readonly currentPurchaseContract$ = this.current('getPurchaseContract');
  readonly currentShipmentService$ = this.current('getShipmentService');
  readonly currentRefundPolicy$ = this.current('getRefundPolicy');
  readonly currentPaymentService$ = this.current('getPaymentService');
  readonly currentMaintainPolicy$ = this.current('getMaintainPolicy');
  readonly currentLitigationProcess$ = this.current('getLitigationProcess');
  readonly currentAnnouncement$ = this.current('getAnnouncement');
  readonly currentSubscription$ = this.current('getSubscription');

  readonly getTermsAndConditionsForGuest = () => this.follow('getTermsAndConditions');
  readonly getPrivacyPolicyForGuest = () => this.follow('getPrivacyPolicy');
  readonly subscribeToCookiePolicy = () => this.follow('getCookiePolicy');
  readonly getCartDisclaimer = () => this.follow('getCartDisclaimer');
  readonly getDisclaimer = () => this.follow('getDisclaimer');
  readonly getOperationProcess = () => this.follow('getOperationProcess');
  readonly getPurchaseContract = () => this.follow('getPurchaseContract');
  readonly getShipmentService = () => this.follow('getShipmentService');
  readonly getRefundPolicy = () => this.follow('getRefundPolicy');
  readonly getPaymentService = () => this.follow('getPaymentService');
  readonly getMaintainPolicy = () => this.follow('getMaintainPolicy');
  readonly getLitigationProcess = () => this.follow('getLitigationProcess');
  readonly getAnnouncement = () => this.follow('getAnnouncement');
  readonly getSubscription = () => this.follow('getSubscription');

  constructor() {
    const { termsAndConditionsChanged$, privacyPolicyChanged$ } = this.legalAgreementHub;
    termsAndConditionsChanged$.subscribe(this.document('getTermsAndConditions'));
    privacyPolicyChanged$.subscribe(this.document('getPrivacyPolicy'));
  }

  /** Signed-in users hear of new versions at once, since they must accept them. */
  subscribeToTermsAndConditions(): void {
    this.legalAgreementHub.start();
    this.follow('getTermsAndConditions');
  }

  subscribeToPrivacyPolicy(): void {
    this.legalAgreementHub.start();
    this.follow('getPrivacyPolicy');
  }

  unsubscribeFromTermsAndConditions(): void {
    this.legalAgreementHub.stop();
    this.followers.get('getTermsAndConditions')?.unsubscribe();
  }

  unsubscribeFromPrivacyPolicy(): void {
    this.legalAgreementHub.stop();
    this.followers.get('getPrivacyPolicy')?.unsubscribe();
  }

  private current(kind: Kind): Observable<LegalDocument | null> {
    return this.document(kind).asObservable();
  }

  private document(kind: Kind): BehaviorSubject<LegalDocument | null> {
    const document = this.documents.get(kind) ?? new BehaviorSubject<LegalDocument | null>(null);
    this.documents.set(kind, document);
    return document;
  }

  /** Asks anew each time. A document that could not be read stays as it was. */
  private follow(kind: Kind): void {
    this.followers.get(kind)?.unsubscribe();
    const replies = this.store.select(selectCurrentLanguageCode).pipe(
      filter((code) => code !== undefined),
      switchMap((code) => this.legalAgreementsApi[kind](code).pipe(catchError(() => EMPTY))),
    );
    this.followers.set(
      kind,
      replies.subscribe((document) => this.document(kind).next(document)),
    );
  }
}
