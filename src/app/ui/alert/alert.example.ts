import { Component, signal } from '@angular/core';
import { Toast } from '#app/ui/toast/toast';
import { TooltipComponent } from '#app/ui/tooltip/tooltip';
import { AlertComponent } from './alert';

@Component({
  selector: 'kav-alert-example',
  imports: [AlertComponent, Toast, TooltipComponent],
  template: `
    <kav-alert [message]="{ type: 'error', text: 'Your order did not arrive. Nothing was charged.' }">
      <div class="alert__actions"><button class="alert__action" type="button">Try again</button></div>
    </kav-alert>
    <kav-alert [message]="{ type: 'warning', text: 'The depot is closed on Friday.' }" />
    <kav-alert [message]="{ type: 'success', text: 'Your address is saved.' }" />
    <kav-alert [message]="{ type: 'info', text: 'Prices are without tax.' }" />
    <kav-toast inline [message]="toast()" (closed)="toast.set(null)" />
    <p>
      Deposit
      <kav-tooltip infoModifier="bottom">You get it back with the crates.</kav-tooltip>
    </p>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-4);
    }
  `,
})
export class AlertExample {
  protected readonly toast = signal<string | null>('Template saved');
}
