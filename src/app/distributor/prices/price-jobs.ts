import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { addMinutes } from 'date-fns';
import {
  catchError,
  finalize,
  first,
  map,
  Observable,
  of,
  repeat,
  Subscription,
  switchMap,
  throwError,
} from 'rxjs';
import { isRefused } from '#app/api/lost-answer';
import { KavApiPriceManagementService } from '#app/api/prices/client';
import type { PriceJobError, PriceJobResult, PricelistRow } from '#app/api/prices/types';
import { LoaderService } from '#app/core/loader/loader-service';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { PriceFiles, PriceFileType } from './price-files';
import { forgetJob, PriceJob, storedJob, storeJob } from './stored-job';

/** From an answer to the next question, in milliseconds. */
const pause = 1500;
/** In minutes. */
const longestWait = 10;

type Outcome = 'succeeded' | 'errors' | 'timeout';

/** The server may write an empty list of errors. */
const outcomeOf = ({ errors, pending, succeeded }: PriceJobResult): Outcome | null => {
  if (succeeded) return 'succeeded';
  return !pending && errors?.length ? 'errors' : null;
};

/**
 * Files of prices are made and read by jobs of the server. The page waits for one at a time. Who leaves it or reloads
 * it meanwhile finds it waiting on the next visit.
 */
@Injectable()
export class PriceJobs {
  private readonly alertService = inject(AlertService);
  private readonly loaderService = inject(LoaderService);
  private readonly priceFiles = inject(PriceFiles);
  private readonly pricesApi = inject(KavApiPriceManagementService);
  private work = Subscription.EMPTY;

  /** What was asked for last, until another file is chosen. */
  readonly kind = signal<PriceJob['kind'] | null>(null);
  readonly isRunning = signal(false);
  private readonly isStored = signal(false);
  /** A file that is still being sent is lost with the page. Later its job goes on without it. */
  readonly progress = computed(() => {
    if (!this.isRunning()) return null;
    if (this.isStored()) return 'pending';
    return this.kind() === 'upload' ? 'sending' : null;
  });
  readonly outcome = signal<Outcome | null>(null);
  readonly errors = signal<readonly PriceJobError[]>([]);
  /** What the server has read in the last file. */
  readonly pricelist = signal<readonly PricelistRow[]>([]);

  constructor() {
    const job = storedJob();
    if (job) {
      this.run(job.kind, this.wait(job));
      this.isStored.set(true);
    }
    inject(DestroyRef).onDestroy(() => this.work.unsubscribe());
  }

  download(fileType: PriceFileType): void {
    this.start('download', this.priceFiles.order(fileType), fileType);
  }

  upload(file: File): void {
    this.start('upload', this.priceFiles.upload(file));
  }

  /** Whatever the server still does, the page begins anew. */
  abandon(): void {
    this.work.unsubscribe();
    forgetJob();
    this.kind.set(null);
  }

  private start(
    kind: PriceJob['kind'],
    request: Observable<PriceJobResult>,
    fileType: PriceFileType = 'template',
  ): void {
    if (this.isRunning()) return;
    const answered = request.pipe(
      switchMap((reply) => {
        this.pricelist.set(reply.pricelistRows ?? []);
        const endsAt = addMinutes(new Date(), longestWait);
        const job = { kind, id: reply.jobId ?? '', endsAt, fileType };
        if (!reply.pending || !job.id) return this.finish(job, reply);
        storeJob(job);
        this.isStored.set(true);
        return this.loaderService.covered(this.wait(job), { mayGoOn: true });
      }),
    );
    this.run(kind, answered);
  }

  private run(kind: PriceJob['kind'], work: Observable<PriceJobResult>): void {
    this.kind.set(kind);
    this.isStored.set(false);
    this.outcome.set(null);
    this.errors.set([]);
    this.isRunning.set(true);
    this.work = work
      .pipe(
        tellFailure(this.alertService),
        finalize(() => this.isRunning.set(false)),
      )
      .subscribe({
        next: (reply) => {
          forgetJob();
          this.outcome.set(outcomeOf(reply) ?? (reply.pending ? 'timeout' : null));
          this.errors.set(reply.errors ?? []);
        },
        error: forgetJob,
      });
  }

  private wait(job: PriceJob): Observable<PriceJobResult> {
    return this.pricesApi.getExportImportStatus(job.id).pipe(
      // Anything but a refusal says nothing about the job, and the next question may be answered.
      catchError((failure: unknown) =>
        isRefused(failure) ? throwError(() => failure) : of<PriceJobResult>({ pending: true }),
      ),
      repeat({ delay: pause }),
      first((reply) => outcomeOf(reply) !== null || !(new Date() < job.endsAt)),
      switchMap((reply) => this.finish(job, outcomeOf(reply) ? reply : { pending: true })),
    );
  }

  private finish({ kind, id, fileType }: PriceJob, reply: PriceJobResult): Observable<PriceJobResult> {
    if (kind === 'upload' || !reply.succeeded) return of(reply);
    return this.priceFiles.save(id, fileType).pipe(map(() => reply));
  }
}
