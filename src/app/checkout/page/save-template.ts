import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { cartSaveTemplateSuccess } from '#app/cart/index';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { TooltipComponent } from '#app/ui/tooltip/tooltip';

/** Keeps the lines for later orders, once: nobody changes them on this page. */
@Component({
  selector: 'kav-save-template',
  imports: [Icon, TooltipComponent, TranslatePipe],
  template: `
    <button
      class="button button--rectangle-large button--light"
      type="button"
      [attr.data-tracking]="tracking"
      [disabled]="isSaved()"
      (click)="modalService.toggleModal(id, true)"
    >
      <span class="button__caption button__caption--with-icon">
        <kav-icon modifier="button__icon" [name]="isSaved() ? 'check' : 'saved-icon'" />
        <span>{{
          (isSaved() ? 'checkout.template-saved' : 'order-template.checkout-button-text') | translate
        }}</span>
      </span>
    </button>
    <kav-tooltip pageName="Summary">{{ 'checkout.template-hint' | translate }}</kav-tooltip>
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
    }
  `,
})
export class SaveTemplate {
  protected readonly id = ModalId.orderTemplates;
  protected readonly modalService = inject(ModalService);
  protected readonly tracking = trackingData('link_click', 'Save Order', 'Summary');
  protected readonly isSaved = toSignal(
    inject(Actions).pipe(
      ofType(cartSaveTemplateSuccess),
      map(() => true),
    ),
    { initialValue: false },
  );
}
