import { computed, DOCUMENT, inject, Service, signal } from '@angular/core';
import { filter, firstValueFrom, fromEvent, Observable } from 'rxjs';
import { type CurrentUserReply, UserType } from '#app/api/security/types';
import type { AppSettings } from '#app/api/settings/types';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FeatureName } from '#app/core/config/feature-name';
import { StorageKey } from '#app/core/config/storage-key';
import { ServerContact } from '#app/core/http/server-contact';
import { isOutletUser } from '#app/core/session/sides';
import { isSignedIn } from '#app/core/session/signed-in';
import { hasModeSwitch, isAppOnline, offlineSince } from '#app/core/settings/app-mode';
import { readJson } from '#app/core/storage/storage-service';

declare global {
  interface Window {
    /** Stands in the page, which needs it also where no code has come. */
    renewScripts?: () => Promise<unknown>;
  }
}

/** Younger pages are of the release that the server has. */
const timeForRelease = 60_000;
/** A slow server may take as long for all that a start asks. */
const longestStart = 10_000;
/** So long is a start without a word, also where the server answers other questions. */
const longestSilence = 25_000;
/** Between the looks for a server that is out of reach. */
const pause = 3000;

/**
 * Data or code without which the client cannot go on has not arrived. The root component says so
 * and offers another try, so that no page waits for ever.
 */
@Service()
export class LoadFailureService {
  private readonly configuration = inject(ConfigurationService);
  private readonly contact = inject(ServerContact);
  private readonly location = inject(DOCUMENT).location;
  private readonly retries = signal<readonly (() => void)[]>([]);

  private readonly lost = signal(true);
  private readonly isTryingAlone = signal(false);
  private standsSince = Infinity;

  readonly hasFailed = computed(() => this.retries().length > 0 && !this.isTryingAlone());
  /** The last failure was one of the connection. */
  readonly isServerLost = this.lost.asReadonly();

  private lacksCode = false;
  private isStarting = true;
  private readonly startAgain = () => this.location.reload();

  /**
   * A device may say that there is a network where nothing comes through. Its customer can order all the same, and a van
   * sales man sees what is left to bring.
   */
  readonly canWorkOffline = computed(
    () => this.hasFailed() && this.lost() && this.isStarting && this.keepsEnough(),
  );

  constructor() {
    // Whoever waits for the client to start has nothing to lose by another try.
    fromEvent(window, 'online')
      .pipe(filter(() => this.isStarting))
      .subscribe(() => void this.tryAgain());
  }

  /** A start without the network takes what the server said last. */
  workOffline(): void {
    localStorage.setItem(StorageKey.appMode, JSON.stringify(offlineSince(Date.now())));
    this.location.reload();
  }

  /** Where next to nothing comes through, requests may neither be answered nor fail. */
  watchStart(): void {
    const isWaiting = () => this.standsSince === Infinity && !this.hasFailed();
    const look = async () => {
      if (isWaiting() && !(await this.isServerThere()) && isWaiting()) this.offerRetry(this.startAgain);
    };
    setTimeout(() => void look(), longestStart);
    setTimeout(() => isWaiting() && this.offerRetry(this.startAgain), longestSilence);
  }

  /** All that the client begins with is there. From now on it leaves the network with what is on the screen. */
  noteStart(): void {
    this.isStarting = false;
  }

  offerRetry(retry: () => void): void {
    this.lost.set(this.contact.isLost);
    this.retries.update((others) => [...others, retry]);
  }

  /**
   * For code that has not come the second time either: some browsers ask for a failed script only on a new page.
   * The reload goes first, for the last one to navigate wins, and that should be whoever knows the page asked for.
   */
  offerReload(openAskedFor?: () => void): void {
    this.lacksCode = true;
    this.lost.set(this.contact.isLost);
    const reload = () => this.location.reload();
    this.retries.update((others) => (openAskedFor ? [...others, openAskedFor] : [reload, ...others]));
  }

  withdraw(retry: () => void): void {
    this.retries.update((retries) => retries.filter((other) => other !== retry));
  }

  /**
   * Emits as soon as the server can be reached again, so that a connection which was away for a moment costs nobody
   * what he was doing. The user reads that it is away, and may go on before.
   */
  reachable(): Observable<void> {
    return new Observable((waiting) => {
      let next: ReturnType<typeof setTimeout> | undefined;
      const goOn = () => {
        waiting.next();
        waiting.complete();
      };
      const look = async () => {
        const isThere = await this.isServerThere();
        if (waiting.closed) return;
        if (isThere) return goOn();
        if (!next) this.offerRetry(goOn);
        next = setTimeout(() => void look(), pause);
      };
      void look();
      return () => {
        clearTimeout(next);
        this.withdraw(goOn);
      };
    });
  }

  /** Loads code, and once more where the connection was away. */
  load<Code>(code: () => Promise<Code>): Promise<Code> {
    return code().catch(async () => {
      await firstValueFrom(this.reachable());
      return code();
    });
  }

  /** There is a page to see. */
  notePage(): void {
    this.standsSince = performance.now();
    this.withdraw(this.startAgain);
  }

  /**
   * For a new page, on which nobody has begun anything: a release may have taken its code from the server while the
   * page before it stood open. Where the server answers, the retry needs no press. A first page that fails was only
   * slow, and would load for ever.
   */
  async tryAlone(): Promise<void> {
    if (performance.now() - this.standsSince < timeForRelease) return;
    this.isTryingAlone.set(true);
    if (await this.isServerThere()) await this.tryAgain();
    this.isTryingAlone.set(false);
  }

  async tryAgain(): Promise<void> {
    if (this.lacksCode) await window.renewScripts?.();
    const retries = this.retries();
    this.retries.set([]);
    for (const retry of retries) retry();
  }

  private keepsEnough(): boolean {
    const { features = [] } = readJson<AppSettings>(StorageKey.lastSettings) ?? {};
    const { user } = readJson<CurrentUserReply>(StorageKey.lastUser) ?? {};
    const isInstallable = features.some(({ isActive, name }) => isActive && name === FeatureName.Pwa);
    const hasSwitch = hasModeSwitch(isInstallable, this.configuration.getCurrentConfiguration());
    const hasWork = isOutletUser(user?.userType ?? null) || user?.userType === UserType.VanSalesMan;
    return isSignedIn() && isAppOnline() && hasSwitch && hasWork;
  }

  /** The background worker would answer also without a network. */
  private async isServerThere(): Promise<boolean> {
    const request = fetch('/?ngsw-bypass', { method: 'HEAD', signal: AbortSignal.timeout(5000) });
    const reply = await request.catch(() => null);
    this.contact.isLost = reply === null;
    return Boolean(reply?.ok);
  }
}
