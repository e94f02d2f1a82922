/*
 * Asks for the app's version once, when the component is made, and covers the page with a modal if
 * the service then finds the app too old for the settings in the store. The service's answer lands
 * in a signal, and the template draws nothing until that signal is true. The modal's ways to close
 * are turned off, so its one button, which hands over to the service, is what it offers.
 */
import { Component, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectSettingsData } from '#app/core/settings/selectors';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { ForceUpgradeService } from './force-upgrade-service';

/** Covers every page of a phone app that the server no longer lets in. The way on leads through the store. */
@Component({
  selector: 'force-upgrade',
  imports: [ButtonComponent, Icon, ModalComponent, TranslatePipe],
  template: `
    @if (isTooOld()) {
      <kav-modal [closable]="false" [noBackgroundClose]="true" [showCloseButton]="false" [showModal]="true">
        <div class="modal__content">
          <kav-icon modifier="icon--l" name="ic_forceupdate_settings" />
          <h2 class="modal__title">{{ 'account.login.force-update-available' | translate }}</h2>
          <p>{{ 'account.login.force-upgrade' | translate }}</p>
        </div>
        <footer class="modal__foot">
          <kav-button
            buttonType="button"
            modifier="rounded responsive common"
            [caption]="'account.login.force-update-button' | translate"
            (kavClick)="gotoAppStore()"
          />
          <p class="note">{{ 'account.login.force-update-desc' | translate }}</p>
        </footer>
      </kav-modal>
    }
  `,
  styles: `
    .modal__content {
      text-align: center;
    }
    .modal__title {
      margin-block: var(--space-3);
    }
    .modal__foot {
      flex-direction: column;
      align-items: stretch;
    }
    .note {
      margin: 0;
      color: var(--color-text-quiet);
      font-size: var(--text-s);
      text-align: center;
    }
  `,
})
export class ForceUpgrade {
  private readonly forceUpgradeService = inject(ForceUpgradeService);
  /**
   * Starts as false, so the page stays uncovered while the version is still being asked for.
   */
  protected readonly isTooOld = signal(false);

  constructor() {
    // Read once and not followed: settings that reach the store later do not repeat the check.
    const settings = inject(Store).selectSignal(selectSettingsData)();
    // The verdict has to wait for this promise, although its value is not passed on:
    // forceUpgradeApp gets the settings alone.
    void this.forceUpgradeService
      .getAppVersion()
      .then(() => this.isTooOld.set(this.forceUpgradeService.forceUpgradeApp(settings)));
  }

  protected gotoAppStore(): void {
    void this.forceUpgradeService.gotoAppStore();
  }
}
