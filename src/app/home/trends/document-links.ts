import { Directive, inject, output } from '@angular/core';
import { catchError, EMPTY, from, map, Observable, switchMap } from 'rxjs';
import { Deployment } from '#app/core/config/deployment';
import { readUrl } from '#app/core/routing/read-url';
import { MarketingService } from '#app/marketing/index';

/** Opens the protected documents that an article links to; the article may come and change at any time. */
@Directive({ selector: '[kavDocumentLinks]', host: { '(click)': 'follow($event)' } })
export class DocumentLinks {
  private readonly deployment = inject(Deployment);
  private readonly marketingService = inject(MarketingService);

  /** The address of the document, with the key to it. */
  readonly openDocument = output<string>();

  protected follow(event: Event): void {
    const address = (event.target as Element).closest('.blob-url')?.getAttribute('value');
    if (!address) return;
    event.preventDefault();
    this.withKey(address).subscribe((document) => this.openDocument.emit(document));
  }

  /** Nobody but the known hosts of documents may receive a key. */
  private withKey(address: string): Observable<string> {
    return from(this.deployment.read()).pipe(
      switchMap(({ documentHosts = [] }) =>
        documentHosts.includes(readUrl(address)?.origin ?? '')
          ? this.marketingService.getDocumentKey().pipe(map((key) => address + key))
          : EMPTY,
      ),
      catchError(() => EMPTY),
    );
  }
}
