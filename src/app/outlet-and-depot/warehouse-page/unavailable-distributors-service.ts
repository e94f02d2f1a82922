import { inject, Service, signal } from '@angular/core';
import { finalize } from 'rxjs';
import { KavApiFulfillmentCentersService } from '#app/api/fulfillment-centers/client';
import { AlertService } from '#app/core/messages/alert-service';

const pageSize = 18;

/** Reads page by page who does not deliver to the outlet. */
@Service({ autoProvided: false })
export class UnavailableDistributorsService {
  private readonly alertService = inject(AlertService);
  private readonly kavApiFulfillmentCentersService = inject(KavApiFulfillmentCentersService);
  private readPages = 0;

  readonly names = signal<readonly string[]>([]);
  readonly totalCount = signal(0);
  readonly isLoading = signal(false);

  loadMore(): void {
    if (this.isLoading()) return;
    this.alertService.withdraw('shared.errors.request-failed');
    this.isLoading.set(true);
    this.kavApiFulfillmentCentersService
      .getUnavailableDistributors({ PageSize: pageSize, PageNumber: this.readPages + 1 })
      .pipe(finalize(() => this.isLoading.set(false)))
      .subscribe({
        next: ({ items, totalCount }) => {
          this.readPages++;
          this.names.update((names) => [...names, ...items.map(({ name }) => name)]);
          this.totalCount.set(totalCount);
        },
        error: () => this.reportFailure(),
      });
  }

  /** Nobody has asked for the first page. */
  private reportFailure(): void {
    if (this.readPages) this.alertService.say('error', 'shared.errors.request-failed');
  }
}
