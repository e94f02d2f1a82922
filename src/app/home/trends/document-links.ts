import { inject, Service } from '@angular/core';
import { EMPTY, from, map, Observable, switchMap } from 'rxjs';
import { KavApiMarketingService } from '#app/api/marketing/client';
import { Deployment } from '#app/core/config/deployment';

/** Opens the protected documents that articles link to. */
@Service()
export class DocumentLinks {
  private readonly deployment = inject(Deployment);
  private readonly kavApiMarketingService = inject(KavApiMarketingService);

  /** The document with its key. Nobody but the known hosts of documents may receive one. */
  open(address: string): Observable<string> {
    return from(this.deployment.read()).pipe(
      switchMap(({ documentHosts = [] }) =>
        URL.canParse(address) && documentHosts.includes(new URL(address).origin)
          ? this.kavApiMarketingService.getToken().pipe(map((token) => address + token))
          : EMPTY,
      ),
    );
  }
}
