import { booleanAttribute, Component, input, linkedSignal, output } from '@angular/core';

/** Turns something on or off at once. For a choice that is sent with a form, use `kav-checkbox`. */
@Component({
  selector: 'kav-switch',
  template: `
    <label class="switch" [class.switch--on]="isOn()">
      <input
        class="switch__checkbox"
        role="switch"
        type="checkbox"
        [attr.aria-label]="label()"
        [checked]="isOn()"
        [disabled]="disabled()"
        (change)="toggle()"
      />
      <span class="switch__switcher"></span>
    </label>
  `,
})
export class SwitchComponent {
  readonly value = input(false);
  /** Names the switch for screen readers. */
  readonly label = input.required<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly valueChanged = output<boolean>();

  protected readonly isOn = linkedSignal(() => this.value());

  protected toggle(): void {
    this.isOn.update((isOn) => !isOn);
    this.valueChanged.emit(this.isOn());
  }
}
