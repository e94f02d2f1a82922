import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { Subject, Subscription, tap } from 'rxjs';
import type { LegalDocument } from '#app/api/legal-agreements/types';
import { selectAuthLoggedIn } from '#app/core/auth-state/selectors';
import { HubLink } from '#app/core/hub/hub-link';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';

/** The server lets nobody else listen. */
const selectLanguageOfUser = createSelector(
  selectAuthLoggedIn,
  selectCurrentLanguageCode,
  (isLoggedIn, language) => (isLoggedIn ? language : undefined),
);

/** Hears of new versions of legal documents the moment they are published. */
@Service()
export class LegalAgreementHub {
  private readonly store = inject(Store);
  private readonly link = new HubLink('/hubs/legal-agreements', {
    messages: {
      TermsAndConditionsChanged: (document: LegalDocument) => this.termsAndConditionsChanged$.next(document),
      PrivacyPolicyChanged: (document: LegalDocument) => this.privacyPolicyChanged$.next(document),
    },
    onStart: () => this.link.send('JoinGroup', this.language),
  });
  private following?: Subscription;
  private language?: string;

  readonly termsAndConditionsChanged$ = new Subject<LegalDocument>();
  readonly privacyPolicyChanged$ = new Subject<LegalDocument>();

  /** From now on it listens whenever somebody is signed in. */
  start(): void {
    this.following ??= this.store
      .select(selectLanguageOfUser)
      .pipe(tap((language) => (language ? this.join(language) : this.stop())))
      .subscribe();
  }

  private stop(): void {
    this.language = undefined;
    this.link.stop();
  }

  /** The server tells each group of the documents in its language. */
  private join(language: string): void {
    const previous = this.language;
    this.language = language;
    if (previous) {
      this.link.send('LeaveGroup', previous);
      this.link.send('JoinGroup', language);
    } else {
      this.link.start();
    }
  }
}
