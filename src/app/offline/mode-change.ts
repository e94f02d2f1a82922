import { computed, inject, Service, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { filter, first, firstValueFrom, merge, takeUntil } from 'rxjs';
import { cartItemsRemoveGifts, OrderSender } from '#app/cart/index';
import {
  offlineCatalogPending,
  selectCatalogHasFailed,
  selectOfflineCatalogFetched,
} from '#app/catalog/index';
import { selectUserType } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertService } from '#app/core/messages/alert-service';
import { isOutletUser } from '#app/core/session/sides';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { hasModeSwitch, offlineSince } from '#app/core/settings/app-mode';
import { selectOnline } from '#app/core/settings/selectors';
import { workOnline } from '#app/core/settings/work-online';
import { StorageService } from '#app/core/storage/storage-service';
import { firstTruthy } from '#app/core/store/operators';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ConnectionService } from './connection-service';

/** What did not work for want of a network works now without it. */
const ofNoNetwork = ['shared.errors.request-failed', 'cart.errors.changes-waiting'];

/** The one way from the network and back to it. The user decides; the browser only says whether there is one. */
@Service()
export class ModeChange {
  private readonly alertService = inject(AlertService);
  private readonly connectionService = inject(ConnectionService);
  private readonly modalService = inject(ModalService);
  private readonly storageService = inject(StorageService);
  private readonly store = inject(Store);
  private readonly userDataLoader = inject(UserDataLoader);
  private readonly isOrdering = inject(OrderSender).isPressed;
  private readonly isOrdering$ = toObservable(this.isOrdering);
  private readonly isLeaving = signal(false);

  readonly isOnline = this.store.selectSignal(selectOnline);
  readonly isOffered = hasModeSwitch(
    inject(FeaturesService).Pwa,
    inject(ConfigurationService).getCurrentConfiguration(),
  );
  private readonly userType = this.store.selectSignal(selectUserType);
  /** Everybody else finds little to do without the network, and has no catalogue to take along. */
  readonly isForOrdering = computed(() => isOutletUser(this.userType()));

  /** An order is under way, and its answer comes first. */
  readonly isWaiting = computed(() => this.isLeaving() && this.isOrdering());

  /** For a step that needs the network while there is none. */
  async offerToLeave(): Promise<void> {
    if (!this.isOffered) return this.sayUnavailable();
    const question = this.modalService.ask(ModalId.confirmationModelCommon, {
      title: 'offline.no-network.title',
      content: 'offline.no-network.text',
      cancel: 'offline.no-network.wait',
      confirm: 'offline.status.work-offline',
    });
    const answer = await this.untilNetwork(ModalId.confirmationModelCommon, question);
    if (answer?.isAgreed) await this.goOffline();
  }

  async goOffline(): Promise<void> {
    if (this.isLeaving()) return;
    this.isLeaving.set(true);
    await firstValueFrom(this.isOrdering$.pipe(filter((isOrdering) => !isOrdering)));
    this.isLeaving.set(false);
    for (const message of ofNoNetwork) this.alertService.withdraw(message);
    this.storageService.setItem(StorageKey.appMode, offlineSince(Date.now()));
    for (const action of [settingsToggleOnline(false), cartItemsRemoveGifts()]) this.store.dispatch(action);
    if (this.isForOrdering()) this.showDownload();
  }

  downloadAgain(): void {
    this.store.dispatch(offlineCatalogPending());
    this.showDownload();
  }

  /** False: there is no network, and everything stays as it is. */
  goOnline(): boolean {
    if (!this.connectionService.hasNetwork()) {
      void this.sayUnavailable();
      return false;
    }
    this.alertService.withdraw('offline.kept');
    // Whoever reads the cart next asks for it.
    workOnline(this.storageService, this.store);
    this.userDataLoader.toOnline();
    return true;
  }

  private async sayUnavailable(): Promise<void> {
    const { networkUnavailable } = ModalId;
    await this.untilNetwork(networkUnavailable, this.modalService.ask(networkUnavailable));
  }

  /** What the dialog says is over with the network's return, and so is the dialog. */
  private async untilNetwork<Answer>(dialog: ModalId, answer: Promise<Answer>): Promise<Answer> {
    const isBack = this.connectionService.monitor().pipe(first(Boolean));
    const waiting = isBack.subscribe(() => this.modalService.toggleModal(dialog, false));
    return answer.finally(() => waiting.unsubscribe());
  }

  /** Who has closed it meanwhile is told how it ended. */
  private showDownload(): void {
    const show = () => this.modalService.toggleModal(ModalId.offlineMessage, true);
    show();
    merge(this.store.select(selectOfflineCatalogFetched), this.store.select(selectCatalogHasFailed))
      .pipe(firstTruthy(), takeUntil(this.store.select(selectOnline).pipe(first(Boolean))))
      .subscribe(show);
  }
}
