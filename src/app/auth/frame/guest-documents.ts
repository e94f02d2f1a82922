import { inject, Injector, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, combineLatest, defer, EMPTY, switchMap } from 'rxjs';
import type { LegalDocument } from '#app/api/legal-agreements/types';

type Documents = Record<'terms' | 'privacy', LegalDocument | null | undefined>;

/** Safari has no idle moments to offer. */
const idleMoment = () =>
  new Promise<unknown>((resolve) => (window.requestIdleCallback ?? setTimeout)(resolve));

/** The legal texts for people who are not signed in. The sign-in never waits for them, nor for their code. */
export function guestDocuments(): Signal<Documents> {
  const injector = inject(Injector);
  const documents = defer(idleMoment).pipe(
    switchMap(() => import('#app/legal/index')),
    switchMap(({ LegalAgreementService }) => {
      const service = injector.get(LegalAgreementService);
      return combineLatest({
        terms: service.currentTermsAndConditions$,
        privacy: service.currentPrivacyPolicy$,
      });
    }),
    catchError(() => EMPTY),
  );
  return toSignal(documents, { initialValue: { terms: null, privacy: null } });
}
