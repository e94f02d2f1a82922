import { inject, Service } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, Subject, Subscription } from 'rxjs';
import type { LegalDocument } from '#app/api/legal-agreements/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { HubLink } from '#app/core/hub/hub-link';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';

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

  constructor() {
    inject(Actions)
      .pipe(ofType(authUserLogout))
      .subscribe(() => this.stop());
  }

  start(): void {
    this.following ??= this.store
      .select(selectCurrentLanguageCode)
      .pipe(filter((language) => language !== undefined))
      .subscribe((language) => this.join(language));
  }

  private stop(): void {
    this.following?.unsubscribe();
    this.following = undefined;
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
