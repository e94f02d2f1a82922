import { effect, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { first } from 'rxjs';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { notificationsMarkAsRead, notificationsSetLastRead, notificationsSetPopupShown } from '../actions';
import {
  selectLastNotificationPopupShown,
  selectLastNotificationRead,
  selectNotifications,
  selectUnreadNotificationIds,
} from '../selectors';

/** What shows below the bell: nothing, the latest unread notification alone, or all of them. */
type Shown = 'none' | 'latest' | 'all';

/** Whoever closes the list has read it. The server keeps the marks. */
@Service({ autoProvided: false })
export class NotificationListState {
  private readonly store = inject(Store);
  private readonly unreadIds = this.store.selectSignal(selectUnreadNotificationIds);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly state = signal<Shown>('none');

  readonly shown = this.state.asReadonly();

  constructor() {
    this.readWhileOpen();
    if (!this.store.selectSignal(selectLastNotificationPopupShown)()) this.showLatestOnce();
    // The page was left while the latest one was showing.
    else if (!this.store.selectSignal(selectLastNotificationRead)()) this.markLatest();
  }

  /** The bell means all of them, also where the latest one has opened by itself. */
  toggle(): void {
    if (this.state() === 'all') this.close();
    else this.showAll();
  }

  showAll(): void {
    this.state.set('all');
    this.store.dispatch(notificationsSetLastRead(true));
  }

  close(): void {
    const closed = this.state();
    this.state.set('none');
    if (closed === 'latest') this.markLatest();
    else if (closed === 'all') this.store.dispatch(notificationsMarkAsRead());
  }

  /** Once after each sign-in. */
  private showLatestOnce(): void {
    this.store
      .select(selectNotifications)
      .pipe(
        first((notifications) => notifications.length > 0),
        takeUntilDestroyed(),
      )
      .subscribe(([latest]) => {
        if (latest?.isRead || this.state() !== 'none') return;
        this.state.set('latest');
        this.store.dispatch(notificationsSetPopupShown(true));
      });
  }

  private markLatest(): void {
    const [latest] = this.unreadIds();
    this.store.dispatch(notificationsSetLastRead(true));
    if (latest) this.store.dispatch(notificationsMarkAsRead([latest]));
  }

  private readWhileOpen(): void {
    effect((onCleanup) => {
      const seconds = this.settings()?.multipleNotificationsAutoReadInterval ?? 0;
      if (this.state() !== 'all' || seconds <= 0) return;
      const timer = setInterval(() => this.store.dispatch(notificationsMarkAsRead()), seconds * 1000);
      onCleanup(() => clearInterval(timer));
    });
  }
}
