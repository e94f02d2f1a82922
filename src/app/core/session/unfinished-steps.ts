import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { defaultIfEmpty, defer, forkJoin, map, type Observable, of, switchMap, tap } from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import { isRefused } from '#app/api/lost-answer';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { AlertService } from '#app/core/messages/alert-service';
import { sayFailed } from '#app/core/messages/tell-failure';
import { withBrowserLock } from '#app/core/storage/browser-lock';
import { storedSignal } from '#app/core/storage/stored-signal';

/** What is not known yet rules no cart out. */
type CartOwner = Partial<Pick<Cart, 'outletId' | 'storeId'>>;

/** The name under which the browser keeps such steps, and what they remember. */
interface StepKind<Data> {
  readonly name: string;
  readonly data?: Data;
}

export const stepKind = <Data>(name: string): StepKind<Data> => ({ name });

/** Goes on with a step in a turn at its cart, which is as given, and answers with the cart as it is afterwards. */
type GoOn<Data> = (data: Data, cart: Cart) => Observable<Cart>;

interface Step extends CartOwner {
  id: string;
  userId?: string;
  kind: string;
  data: unknown;
}

const lockOf = ({ id }: Step): string => `kav-step-${id}`;

/** The work has failed and put everything back, so nothing is left to be done. */
export class GivenUp extends Error {}

const isOver = (error: unknown): boolean => error instanceof GivenUp || isRefused(error);

/**
 * Steps of several requests that change a cart. Each is written down before its first request and struck off after its
 * last, so that a page that closes in between leaves it to the next one. All turns at the cart (`OrderCompletion.finish`)
 * begin with those that are left.
 */
@Service()
export class UnfinishedSteps {
  private readonly alertService = inject(AlertService);
  private readonly user = inject(Store).selectSignal(selectAuthUser);
  private readonly kept = storedSignal<readonly Step[]>(StorageKey.unfinishedSteps, []);
  private readonly ways = new Map<string, GoOn<unknown>>();

  /** What the user's steps are for, also while a page is busy with them. */
  readonly all = computed((): readonly CartOwner[] => this.ofUser(this.kept()));

  get areThere(): boolean {
    return this.own().length > 0;
  }

  /** Says how a step is gone on with when its page is gone. */
  register<Data>({ name }: StepKind<Data>, goOn: GoOn<Data>): void {
    this.ways.set(name, goOn as GoOn<unknown>);
  }

  /**
   * The work answers once, when all of it is done. That ends the step, and so does a refusal or `GivenUp`; after any other
   * failure the next turn at the cart goes on with it.
   */
  during<Data, T>(
    { name }: StepKind<Data>,
    { outletId, storeId }: CartOwner,
    data: Data,
    work: Observable<T>,
  ): Observable<T> {
    return defer(() => {
      const step = { id: crypto.randomUUID(), userId: this.user()?.id, outletId, storeId, kind: name, data };
      this.kept.set([...this.kept.now(), step]);
      return withBrowserLock(lockOf(step), this.toItsEnd(step, work));
    });
  }

  /** Whether such a step is still to be ended, by its own page or the next one. */
  has<Data>(kind: StepKind<Data>, isMeant: (data: Data) => boolean): boolean {
    return this.find(kind, isMeant).length > 0;
  }

  /** Writes down what is about to happen, for whoever goes on with the step. */
  note<Data>(kind: StepKind<Data>, isMeant: (data: Data) => boolean, change: (data: Data) => Data): void {
    const found = this.find(kind, isMeant).map(({ id }) => id);
    const noted = (step: Step) =>
      found.includes(step.id) ? { ...step, data: change(step.data as Data) } : step;
    this.kept.set(this.kept.now().map(noted));
  }

  /** The user has changed his mind. False while a page is busy with it. */
  withdraw<Data>(kind: StepKind<Data>, isMeant: (data: Data) => boolean): Observable<boolean> {
    const withdrawn = this.find(kind, isMeant).map((step) => {
      const struckOff = of(true).pipe(tap(() => this.strikeOff(step)));
      return withBrowserLock(lockOf(step), struckOff, of(false));
    });
    return forkJoin(withdrawn).pipe(
      defaultIfEmpty([]),
      map((all) => all.every(Boolean)),
    );
  }

  /** Does what is left of those at this cart whose page is gone, the oldest first. */
  goOn(cart: Cart, isOfCart: (owner: CartOwner) => boolean): Observable<Cart> {
    return this.own()
      .filter(isOfCart)
      .reduce((before, step) => before.pipe(switchMap((now) => this.takeOver(step, now))), of(cart));
  }

  private takeOver(step: Step, cart: Cart): Observable<Cart> {
    const goOn = this.ways.get(step.kind);
    const rest = defer(() => {
      const isOpen = this.own().some(({ id }) => id === step.id);
      return goOn && isOpen ? this.toItsEnd(step, goOn(step.data, cart)) : of(cart);
    });
    // Nobody waits for it any more, so its failure needs words.
    const tell = (error: unknown) => isOver(error) && sayFailed(this.alertService, error);
    return withBrowserLock(lockOf(step), rest.pipe(tap({ error: tell })), of(cart));
  }

  private toItsEnd<T>(step: Step, work: Observable<T>): Observable<T> {
    const strikeOff = () => this.strikeOff(step);
    return work.pipe(
      tap({ next: strikeOff, complete: strikeOff, error: (error) => isOver(error) && strikeOff() }),
    );
  }

  private strikeOff({ id }: Step): void {
    this.kept.set(this.kept.now().filter((step) => step.id !== id));
  }

  private find<Data>({ name }: StepKind<Data>, isMeant: (data: Data) => boolean): Step[] {
    return this.own().filter(({ data, kind }) => kind === name && isMeant(data as Data));
  }

  private own(): Step[] {
    return this.ofUser(this.kept.now());
  }

  private ofUser(steps: readonly Step[]): Step[] {
    return steps.filter(({ userId }) => userId === this.user()?.id);
  }
}
