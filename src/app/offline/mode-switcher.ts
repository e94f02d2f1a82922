/*
 * Draws a switch that mirrors the mode held by ModeChange and hands a flip of it back there. The
 * change event runs into change(), which leaves the network or returns to it, then sets the
 * checkbox to the mode that came out and tells the parent. Nothing is drawn where ModeChange does
 * not offer the switch.
 */
import { Component, computed, DestroyRef, inject, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData } from '#app/ui/bem';
import { ModeChange } from './mode-change';

/** Lets the user leave the network and come back to it. */
@Component({
  selector: 'kav-mode-switcher',
  imports: [TranslatePipe],
  template: `
    @if (modeChange.isOffered) {
      <label class="mode" [attr.data-tracking]="tracking()">
        <span>
          {{ 'shared.mode-switcher.' + (modeChange.isOnline() ? 'online' : 'offline') | translate }}
          @if (modeChange.isWaiting()) {
            <small role="status">{{ 'offline.after-order' | translate }}</small>
          }
        </span>
        <span class="switch" [class.switch--on]="modeChange.isOnline()">
          <input
            class="switch__checkbox"
            id="mode-switcher"
            role="switch"
            type="checkbox"
            [attr.aria-label]="'offline.switch' | translate"
            [checked]="modeChange.isOnline()"
            [disabled]="modeChange.isWaiting()"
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

  protected readonly modeChange = inject(ModeChange);

  protected readonly tracking = computed(() =>
    trackingData('button_click', this.modeChange.isOnline() ? 'Online' : 'Offline', 'Settings'),
  );

  /**
   * The browser has already flipped the box when this runs. If going online fails, isOnline()
   * stays false, the [checked] binding sees no change and would leave the box ticked, so it is set
   * by hand.
   */
  protected async change({ target }: Event): Promise<void> {
    if (this.modeChange.isOnline()) await this.modeChange.goOffline();
    else this.modeChange.goOnline();
    // Without a network it stays as it was.
    (target as HTMLInputElement).checked = this.modeChange.isOnline();
    // Leaving waits for an order under way and can outlast this component, and an output throws
    // when it emits after its component is destroyed.
    if (!this.destroyRef.destroyed) this.switched.emit();
  }
}
