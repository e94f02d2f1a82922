import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom, fromEvent, takeUntil } from 'rxjs';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { isAnswer } from '#app/api/lost-answer';
import { KavApiSecurityService } from '#app/api/security/client';
import { type CurrentUser, type CurrentUserReply, UserType } from '#app/api/security/types';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { mayReachServer } from '#app/core/settings/app-mode';
import { failWhereItHangs, orLastReply } from '#app/core/storage/last-reply';
import { StorageService } from '#app/core/storage/storage-service';
import { retryWithPauses } from '#app/core/store/operators';
import { NextUser } from '../auth/session/next-user';
import { outletReplies } from './outlet-replies';

/** Kinds of users who work for many outlets, so the server is not told of one. */
const withoutOwnOutlet: UserType[] = [
  UserType.SalesRepresentative,
  UserType.VanSalesMan,
  UserType.Distributor,
];

/** Tells the server for which outlet the client opens, before anything is asked for it. */
@Service()
export class ServerOutlet {
  private readonly alertService = inject(AlertService);
  private readonly clearCache = inject(ClearCacheService);
  private readonly kavApiSecurityService = inject(KavApiSecurityService);
  private readonly nextUser = inject(NextUser);
  private readonly outletChoice = inject(OutletChoice);
  private readonly storageService = inject(StorageService);
  private readonly outlet = inject(Store).selectSignal(selectContactOutlet);

  /** The signal ends with the user or outlet for whom the client was opened without a network. */
  private unheard: AbortSignal | null = null;

  /** The client was opened without a network, and the server has yet to hear for which outlet. */
  get isUnheard(): boolean {
    return this.unheard?.aborted === false;
  }

  /** The answer also tells whether the browser may still keep something of another outlet. */
  async readUser(): Promise<{ reply: CurrentUserReply; hasOutletChanged: boolean }> {
    const { lastId } = this.outletChoice;
    const reply = await this.readAtOwnOutlet();
    return { reply, hasOutletChanged: Boolean(lastId) && lastId !== reply.user.contact?.outlet?.id };
  }

  /**
   * The server may name the outlet of another device, or not yet the one that was being chosen when the last page closed.
   */
  private async readAtOwnOutlet(): Promise<CurrentUserReply> {
    const reading = this.kavApiSecurityService.getCurrentUser().pipe(orLastReply(StorageKey.lastUser));
    const reply = await firstValueFrom(reading);
    // Before the choice is read: it may be that of a user whose session has run out.
    this.nextUser.takeOver(reply.user);
    const outlet = reply.user.contact && this.outletChoice.missedBy(reply.user.contact);
    if (!outlet) return reply;
    try {
      await firstValueFrom(this.outletChoice.choose(outlet.id).pipe(tellFailure(this.alertService)));
    } catch {
      return reply;
    }
    await this.clearCache.deleteCacheByAPIUrl(outletReplies);
    const renewed = await firstValueFrom(reading);
    // Where the server keeps to the other one, a link that has pinned this one would load the page for ever.
    if (renewed.user.contact && this.outletChoice.missedBy(renewed.user.contact))
      this.storageService.removeItem(StorageKey.currentOutletSemId);
    return renewed;
  }

  /** Without a network the client opens with what it has, but for somebody who signs in. */
  async tellServer(
    { userType, contact }: CurrentUser,
    occasion: 'start' | 'sign-in',
    signal: AbortSignal,
  ): Promise<void> {
    this.unheard = null;
    if (!contact?.outlet || withoutOwnOutlet.includes(userType)) return;
    try {
      await firstValueFrom(this.outletChoice.confirm(contact.outlet.id).pipe(failWhereItHangs()));
    } catch (error) {
      if (occasion === 'sign-in' || mayReachServer() || isAnswer(error)) throw error;
      this.unheard = signal;
    }
  }

  /** For the time when the network is back: the cart that is asked for next would be another outlet's. */
  async tellUnheard(): Promise<void> {
    const outlet = this.outlet();
    if (!outlet || !this.unheard || this.unheard.aborted) return;
    try {
      // Not once the user has chosen another one.
      const isOver = fromEvent(this.unheard, 'abort');
      await firstValueFrom(
        this.outletChoice.confirm(outlet.id).pipe(retryWithPauses(3, 500), takeUntil(isOver)),
      );
      this.unheard = null;
    } catch {
      console.warn('The server has not heard for which outlet the user works');
    }
  }
}
