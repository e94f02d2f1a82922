import { DOCUMENT, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { createSelector, Store } from '@ngrx/store';
import { filter } from 'rxjs';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { MobileAppEdition, selectMobileAppEdition } from '#app/core/device/native-app-state';
import { NativeShell } from '#app/core/device/native-shell';
import { selectSettingsData } from '#app/core/settings/selectors';

/** What the phone app may put into the page. */
interface HostWindow {
  mobile?: {
    onOpen?: (contactId: string) => void;
    onOpenZubApp?: (contactId: string, selectedOpco: string, isProduction: boolean) => void;
  };
  webkit?: { messageHandlers?: { jsMessageHandler?: { postMessage: (contactId: string) => void } } };
}

const selectContactId = createSelector(selectAuthUser, (user) => user?.contactId);

/** Tells the phone app after each sign-in who has opened it. It starts with the first page of a signed-in user. */
@Service()
export class AppOpened {
  private readonly configuration = inject(ConfigurationService);
  private readonly host = inject(DOCUMENT).defaultView as HostWindow | null;
  private readonly shell = inject(NativeShell, { optional: true });
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly edition = inject(Store).selectSignal(selectMobileAppEdition);

  constructor() {
    inject(Store)
      .select(selectContactId)
      .pipe(
        filter((contactId) => contactId !== undefined),
        takeUntilDestroyed(),
      )
      .subscribe((contactId) => this.tell(contactId));
  }

  private tell(contactId: string): void {
    const selectedOpco = this.configuration.getCurrentConfiguration();
    const isProduction = this.settings().environment === 'PROD';
    const wantsMore =
      this.configuration.isSfmcIntegrationEnabled() && this.edition() === MobileAppEdition.ZUB;
    if (wantsMore) this.host?.mobile?.onOpenZubApp?.(contactId, selectedOpco, isProduction);
    else this.host?.mobile?.onOpen?.(contactId);
    this.shell?.announce('com.brevanto.event.app-opened', {
      contactId,
      ...(wantsMore ? { selectedOpco, isProduction } : {}),
    });
    if (this.shell?.platform === 'ios') {
      this.host?.webkit?.messageHandlers?.jsMessageHandler?.postMessage(contactId);
    }
  }
}
