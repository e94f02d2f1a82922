/*
 * Decides between showing the dashboard and going straight to ordering. The items from the service
 * and the stored app mode combine into one list, and an effect acts on it: nothing while the list
 * is still loading, a redirect when it is empty, and otherwise passing the stored mode on to the
 * store. A failed request counts as an empty list, so it also ends in the redirect.
 */
import { Component, computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, of } from 'rxjs';
import { selectUserContact } from '#app/core/auth-state/selectors';
import { selectHeaderLogo } from '#app/core/cms-images/cms-images';
import { StorageKey } from '#app/core/config/storage-key';
import { settingsToggleOnline } from '#app/core/settings/actions';
import type { AppMode } from '#app/core/settings/app-mode';
import { storedSignal } from '#app/core/storage/stored-signal';
import { Footer, LegalAcceptance, SignOut } from '#app/layout/index';
import { keepOutletInAddress } from '#app/outlet-and-depot/index';
import { Icon } from '#app/ui/icon/icon';
import { DashboardMainPageItem } from './dashboard-item';
import { DashboardService } from './dashboard-service';

/**
 * Where some countries begin: with ordering, and what else the brewer offers. Without any of it, or without the
 * network, ordering comes at once.
 */
@Component({
  selector: 'kav-dashboard-main-page',
  imports: [DashboardMainPageItem, Footer, Icon, RouterLink, TranslatePipe],
  templateUrl: './dashboard-page.html',
  styleUrl: './dashboard-page.css',
})
export class DashboardPage {
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly mode = storedSignal<AppMode | null>(StorageKey.appMode, null);
  /**
   * Undefined until the answer arrives, which keeps "not known yet" apart from "nothing to offer".
   * Without catchError, reading the signal after a failure would throw.
   */
  private readonly items = toSignal(
    inject(DashboardService)
      .getDashboardItems()
      .pipe(catchError(() => of([]))),
  );

  private readonly contact = this.store.selectSignal(selectUserContact);
  /**
   * Falls back to the outlet's name only where the first name is null or undefined; an empty first
   * name is kept.
   */
  protected readonly name = computed(() => this.contact()?.firstName ?? this.contact()?.outlet?.name ?? '');
  protected readonly logo = this.store.selectSignal(selectHeaderLogo);
  protected readonly signOut = inject(SignOut);
  /**
   * A stored mode of offline gives an empty list at once, without waiting for the request. With no
   * stored mode, the items decide.
   */
  protected readonly shown = computed(() => (this.mode()?.online === false ? [] : this.items()));

  constructor() {
    inject(LegalAcceptance).watch();
    keepOutletInAddress();
    effect(() => {
      // Both signals are read before the early return, so the effect depends on each of them from
      // its first run.
      const shown = this.shown();
      const mode = this.mode();
      if (!shown) return;
      // Replaces the history entry; otherwise the back button would return here and be redirected
      // again.
      if (!shown.length) void this.router.navigateByUrl('/ordering', { replaceUrl: true });
      else if (mode) this.store.dispatch(settingsToggleOnline(mode.online));
    });
  }
}
