import { inject, Service, signal } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import {
  catchError,
  defer,
  EMPTY,
  filter,
  finalize,
  merge,
  Observable,
  shareReplay,
  startWith,
  Subject,
  switchMap,
  tap,
} from 'rxjs';
import { LegalAgreementsApi } from '#app/api/legal-agreements/client';
import type { legalAgreementOperations } from '#app/api/legal-agreements/operations';
import type { LegalDocument } from '#app/api/legal-agreements/types';
import { selectAuthLoggedIn } from '#app/core/auth-state/selectors';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';
import { retryWithPauses } from '#app/core/store/operators';
import { LegalAgreementHub } from './legal-agreement-hub';

type DocumentName = keyof typeof legalAgreementOperations;
type Document$ = Observable<LegalDocument | null | undefined>;

/** Whoever signs in must accept what holds now, not what the sign-in page has read. */
const selectReader = createSelector({ language: selectCurrentLanguageCode, isLoggedIn: selectAuthLoggedIn });

/** A text that has not come by then cannot be read, for all that its reader sees. It may still come. */
const patience = 5000;

/**
 * The legal documents in the user's language. Each loads when somebody first reads it, and follows the language
 * while it is read. It is undefined until it is there, and null where there is none.
 */
@Service()
export class LegalAgreementService {
  private readonly legalAgreementsApi = inject(LegalAgreementsApi);
  private readonly legalAgreementHub = inject(LegalAgreementHub);
  private readonly store = inject(Store);

  private readonly failed = signal<readonly DocumentName[]>([]);
  private readonly again$ = new Subject<void>();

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

  /** Nobody accepts what he could not read. */
  hasFailed(kind: DocumentName): boolean {
    return this.failed().includes(kind);
  }

  /** Asks at once for what could not be read. */
  loadAgain(): void {
    this.again$.next();
  }

  /** New versions of these come at once, since everybody must accept them. */
  private withNews(kind: DocumentName, news: Observable<LegalDocument>): Document$ {
    const document = this.document(kind, news);
    return defer(() => {
      this.legalAgreementHub.start();
      return document;
    });
  }

  /** One that could not be read stays as it was, and is asked for again: for a while by itself, and by its next reader. */
  private document(kind: DocumentName, news: Document$ = EMPTY): Document$ {
    const replies = this.store.select(selectReader).pipe(
      filter(({ language }) => language !== undefined),
      switchMap(({ language = '' }) =>
        this.again$.pipe(
          filter(() => this.hasFailed(kind)),
          startWith(null),
          switchMap(() => this.load(kind, language)),
        ),
      ),
    );
    return merge(replies, news).pipe(startWith(undefined), shareReplay({ bufferSize: 1, refCount: true }));
  }

  private load(kind: DocumentName, language: string): Document$ {
    const others = () => this.failed().filter((other) => other !== kind);
    const fail = () => this.failed.set([...others(), kind]);
    return defer(() => {
      const lateness = setTimeout(fail, patience);
      return this.legalAgreementsApi[kind](language).pipe(finalize(() => clearTimeout(lateness)));
    }).pipe(
      tap({ next: () => this.failed.set(others()), error: fail }),
      retryWithPauses(5, 1000),
      catchError(() => EMPTY),
    );
  }
}
