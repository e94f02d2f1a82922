/*
 * Shows switches for e-mail and SMS messages about orders inside a collapsible profile section.
 * Settings come from the store, and a switch sends its change back there as an action, so no copy
 * is held here. A failed load shows a retry block first of all, then comes a placeholder until the
 * languages are loaded, and after that the rows. While offline the switches are disabled.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { settingsLanguagePending, settingsUpdate } from '#app/core/settings/actions';
import { selectOnline, selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { trackingData } from '#app/ui/bem';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { SwitchComponent } from '#app/ui/switch/switch';
import { ProfileSection } from './profile-section';

/** Which messages about orders the user wants. A switch that could not be saved goes back. */
@Component({
  selector: 'kav-profile-notifications',
  imports: [FailedLoad, ProfileSection, SwitchComponent, TranslatePipe],
  template: `
    <kav-profile-section
      description="account.profile.notifications.description"
      icon="notifications"
      title="account.profile.notifications.title"
      [isExpanded]="isExpanded()"
      (toggleExpand)="toggleExpand.emit()"
    >
      @if (settings().hasAccountFailed) {
        <kav-failed-load pageName="Profile_Notifications" (tryAgain)="readAgain()" />
      } @else if (!settings().isLanguagesLoaded) {
        <span class="skeleton skeleton--control"></span>
      } @else {
        @for (row of rows(); track row.field) {
          <div class="row" [attr.data-tracking]="row.tracking">
            <span>
              <b>{{ row.label | translate }}</b>
              @if (row.note) {
                <small>{{ row.note | translate }}</small>
              }
            </span>
            <kav-switch
              [disabled]="!isOnline()"
              [label]="row.label | translate"
              [value]="row.isOn"
              (valueChanged)="change(row.field, $event)"
            />
          </div>
        }
      }
    </kav-profile-section>
  `,
  styles: `
    .row {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--space-4);
      min-block-size: var(--control-m);
    }
    small {
      display: block;
      color: var(--color-text-quiet);
      font-size: var(--text-s);
    }
  `,
})
export class NotificationsSection {
  private readonly store = inject(Store);
  protected readonly settings = this.store.selectSignal(selectSettingsData);
  /**
   * Separate from the user's settings: it decides which switches exist, not how they stand.
   */
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);

  readonly isExpanded = input.required<boolean>();
  readonly toggleExpand = output();

  protected readonly isOnline = this.store.selectSignal(selectOnline);
  /**
   * Builds the rows from the current settings, so a changed value in the store moves its switch.
   * The field name identifies a row in the template and is also the key that change sends, so it
   * has to match the name of the setting.
   */
  protected readonly rows = computed(() => {
    const { enableEmailOrderNotifications, enableSmsOrderNotifications } = this.settings();
    // An empty note leaves out the small print under the label.
    const email = {
      field: 'enableEmailOrderNotifications',
      label: 'account.profile.notifications.email',
      note: '',
      isOn: enableEmailOrderNotifications,
      tracking: trackingData('icon_click', 'Email Notification', 'Profile_Notifications'),
    };
    const sms = {
      field: 'enableSmsOrderNotifications',
      label: 'account.profile.notifications.sms',
      note: 'account.profile.notifications.warning-information',
      isOn: enableSmsOrderNotifications,
      tracking: trackingData('icon_click', 'SMS Notification', 'Profile_Notifications'),
    };
    // SMS needs the store's consent. While the store settings are missing, or the flag is off, the
    // list is [email].
    return this.storeSettings()?.showSmsNotificationInAccountProfile ? [email, sms] : [email];
  });

  /**
   * Dispatches the language request, since the branches above wait on flags of the same settings
   * data.
   */
  protected readAgain(): void {
    this.store.dispatch(settingsLanguagePending());
  }

  /**
   * Sends the one setting that was switched: change('enableSmsOrderNotifications', false)
   * dispatches settingsUpdate({ enableSmsOrderNotifications: false }) and leaves the e-mail
   * setting out.
   */
  protected change(field: string, isOn: boolean): void {
    this.store.dispatch(settingsUpdate({ [field]: isOn }));
  }
}
