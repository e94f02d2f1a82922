import { Component, computed, DestroyRef, inject, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData } from '#app/ui/bem';
import { ModeSwitch } from './mode-switch';

/** Lets the user leave the network and come back to it. */
@Component({
  selector: 'kav-mode-switcher',
  imports: [TranslatePipe],
  template: `
    @if (modeSwitch.isOffered) {
      <label class="mode" [attr.data-tracking]="tracking()">
        <span>
          {{ 'shared.mode-switcher.' + (modeSwitch.isOnline() ? 'online' : 'offline') | translate }}
          @if (modeSwitch.isWaiting()) {
            <small role="status">{{ 'offline.after-order' | translate }}</small>
          }
        </span>
        <span class="switch" [class.switch--on]="modeSwitch.isOnline()">
          <input
            class="switch__checkbox"
            id="mode-switcher"
            role="switch"
            type="checkbox"
            [attr.aria-label]="'offline.switch' | translate"
            [checked]="modeSwitch.isOnline()"
            [disabled]="modeSwitch.isWaiting()"
            (change)="change($event)"
          />
          <span class="switch__switcher"></span>
        </span>
      </label>
    }
  `,
  styleUrl: './mode-switcher.css',
})
export class ModeSwitcher {
  private readonly destroyRef = inject(DestroyRef);

  /** For the menu around it. */
  readonly switched = output();

  protected readonly modeSwitch = inject(ModeSwitch);

  protected readonly tracking = computed(() =>
    trackingData('button_click', this.modeSwitch.isOnline() ? 'Online' : 'Offline', 'Settings'),
  );

  protected async change({ target }: Event): Promise<void> {
    if (this.modeSwitch.isOnline()) await this.modeSwitch.goOffline();
    else this.modeSwitch.goOnline();
    // Without a network it stays as it was.
    (target as HTMLInputElement).checked = this.modeSwitch.isOnline();
    if (!this.destroyRef.destroyed) this.switched.emit();
  }
}
