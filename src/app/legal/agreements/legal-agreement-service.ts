import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { catchError, defer, EMPTY, filter, merge, Observable, shareReplay, startWith, switchMap } from 'rxjs';
import { LegalAgreementsApi } from '#app/api/legal-agreements/client';
import type { legalAgreementOperations } from '#app/api/legal-agreements/operations';
import type { LegalDocument } from '#app/api/legal-agreements/types';
import { selectAuthLoggedIn } from '#app/core/auth-state/selectors';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';
import { LegalAgreementHub } from './legal-agreement-hub';

type Document$ = Observable<LegalDocument | null>;

/** Whoever signs in must accept what holds now, not what the sign-in page has read. */
const selectReader = createSelector(
  selectCurrentLanguageCode,
  selectAuthLoggedIn,
  (language, isLoggedIn) => ({ language, isLoggedIn }),
);

/**
 * The legal documents in the user's language. Each loads when somebody first reads it, and follows the language
 * while it is read. It is null until it is there, and where it does not exist.
 */
@Service()
export class LegalAgreementService {
  private readonly legalAgreementsApi = inject(LegalAgreementsApi);
  private readonly legalAgreementHub = inject(LegalAgreementHub);
  private readonly store = inject(Store);

  readonly currentTermsAndConditions$ = this.withNews(
    'getTermsAndConditions',
    this.legalAgreementHub.termsAndConditionsChanged$,
  );
  readonly currentPrivacyPolicy$ = this.withNews(
    'getPrivacyPolicy',
    this.legalAgreementHub.privacyPolicyChanged$,
  );
  readonly currentCookiePolicy$ = this.document('getCookiePolicy');
  readonly currentCartDisclaimer$ = this.document('getCartDisclaimer');
  readonly currentDisclaimer$ = this.document('getDisclaimer');
  readonly currentOperationProcess$ = this.document('getOperationProcess');
  readonly currentPurchaseContract$ = this.document('getPurchaseContract');
  readonly currentShipmentService$ = this.document('getShipmentService');
  readonly currentRefundPolicy$ = this.document('getRefundPolicy');
  readonly currentPaymentService$ = this.document('getPaymentService');
  readonly currentMaintainPolicy$ = this.document('getMaintainPolicy');
  readonly currentLitigationProcess$ = this.document('getLitigationProcess');
  readonly currentAnnouncement$ = this.document('getAnnouncement');
  readonly currentSubscription$ = this.document('getSubscription');

  /** New versions of these come at once, since everybody must accept them. */
  private withNews(kind: keyof typeof legalAgreementOperations, news: Observable<LegalDocument>): Document$ {
    const document = this.document(kind, news);
    return defer(() => {
      this.legalAgreementHub.start();
      return document;
    });
  }

  /** One that could not be read stays as it was, and is asked for again by its next reader. */
  private document(kind: keyof typeof legalAgreementOperations, news: Document$ = EMPTY): Document$ {
    const replies = this.store.select(selectReader).pipe(
      filter(({ language }) => language !== undefined),
      switchMap(({ language = '' }) => this.legalAgreementsApi[kind](language).pipe(catchError(() => EMPTY))),
    );
    return merge(replies, news).pipe(startWith(null), shareReplay({ bufferSize: 1, refCount: true }));
  }
}
