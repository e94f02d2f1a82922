import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertComponent } from '#app/ui/alert/alert';
import { ModeSwitcher } from './mode-switcher';

/** For pages that show little without the network: says why, and offers the way back. */
@Component({
  selector: 'kav-offline',
  imports: [AlertComponent, ModeSwitcher, TranslatePipe],
  template: `
    <kav-alert [message]="{ type: 'warning', key: 'offline.notice' }">
      <div>{{ 'offline.way-back' | translate }}</div>
      <kav-mode-switcher />
    </kav-alert>
  `,
})
export class OfflineNotice {}
