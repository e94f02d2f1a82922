import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ofType } from '@ngrx/effects';
import { ActionsSubject, Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { finalize, first, firstValueFrom, Observable } from 'rxjs';
import {
  cartSavePreviousOrder,
  cartSaveTemplate,
  cartSaveTemplateError,
  cartSaveTemplateSuccess,
} from '#app/cart/index';
import { ButtonComponent } from '#app/ui/button/button';
import { controlErrors } from '#app/ui/forms/control-errors';
import { InputComponent } from '#app/ui/input/input';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';
import { StringLengthInformerComponent } from '#app/ui/string-length-informer/string-length-informer';
import { CredentialValidators } from '#app/ui/validators/credential-validators';
import { ordersTemplatesPending } from '../templates/actions';
import { OrderTemplateService } from '../templates/order-template-service';
import {
  selectOrderTemplates,
  selectSelectedTemplateView,
  selectTemplateNameExists,
  selectTemplatesStatus,
} from '../templates/selectors';
import { TemplateOrdering } from '../templates/template-ordering';

const longestName = 20;

/** Names, renames and deletes templates, and asks what becomes of a cart that a template meets. */
@Component({
  selector: 'kav-order-templates-modal',
  imports: [
    ButtonComponent,
    InputComponent,
    Question,
    ReactiveFormsModule,
    StringLengthInformerComponent,
    TranslatePipe,
  ],
  templateUrl: './order-templates-modal.html',
})
export class OrderTemplatesModal {
  private readonly destroyRef = inject(DestroyRef);
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);
  private readonly templateService = inject(OrderTemplateService);
  private readonly translateService = inject(TranslateService);
  private readonly status = this.store.selectSignal(selectTemplatesStatus);
  private readonly selectedId = this.store.selectSignal(selectSelectedTemplateView)()?.id;
  private readonly template = this.store
    .selectSignal(selectOrderTemplates)()
    .find(({ id }) => id === this.selectedId);

  readonly modalType = input.required<'create' | 'edit' | 'delete' | 'addToCart'>();
  /** The order that becomes the template; without it the cart does. */
  readonly orderId = input<string>();

  protected readonly longestName = longestName;
  protected readonly name = new FormControl('', {
    nonNullable: true,
    validators: CredentialValidators.trimmedRequiredValidator(true),
  });
  protected readonly written = toSignal(this.name.valueChanges, { initialValue: '' });
  protected readonly errors = controlErrors(signal(this.name));
  protected readonly isWaiting = signal(false);
  protected readonly isSaved = signal(false);
  protected readonly view = computed(() => (this.isSaved() ? 'createSuccess' : this.modalType()));

  protected readonly ordering = inject(TemplateOrdering);

  constructor() {
    if (this.template) this.name.setValue(this.template.name);
    const saving = inject(ActionsSubject).pipe(takeUntilDestroyed());
    saving.pipe(ofType(cartSaveTemplateSuccess)).subscribe(() => this.isSaved.set(true));
    saving.pipe(ofType(cartSaveTemplateError)).subscribe(() => this.isWaiting.set(false));
  }

  protected close(): void {
    this.modalService.toggleModal(ModalId.orderTemplates, false);
  }

  protected async save(): Promise<void> {
    if (this.isWaiting()) return;
    this.isWaiting.set(true);
    const areNamesKnown = await this.readNames();
    this.isWaiting.set(false);
    const name = this.name.value.trim();
    if (!areNamesKnown || !this.isFree(name)) return;
    if (this.modalType() === 'edit') {
      if (this.template) this.closeAfter(this.templateService.rename(this.template, name));
      return;
    }
    this.isWaiting.set(true);
    const orderId = this.orderId();
    this.store.dispatch(orderId ? cartSavePreviousOrder({ orderId, name }) : cartSaveTemplate(name));
  }

  protected delete(isAgreed: boolean): void {
    if (!isAgreed || !this.template) this.close();
    else if (!this.isWaiting()) this.closeAfter(this.templateService.delete(this.template));
  }

  /** The templates may not have been read, where an address has led straight to the order or the checkout. */
  private async readNames(): Promise<boolean> {
    if (this.status() === 'loaded') return true;
    this.store.dispatch(ordersTemplatesPending());
    const status$ = this.store.select(selectTemplatesStatus).pipe(
      first((status) => status !== 'loading'),
      takeUntilDestroyed(this.destroyRef),
    );
    return (await firstValueFrom(status$, { defaultValue: 'failed' })) === 'loaded';
  }

  private isFree(name: string): boolean {
    if (!this.store.selectSignal(selectTemplateNameExists(name))()) return true;
    const custom = this.translateService.instant('shared.modals.order-template.error-double-name') as string;
    this.name.setErrors({ custom });
    return false;
  }

  private closeAfter(change: Observable<unknown>): void {
    this.isWaiting.set(true);
    change.pipe(finalize(() => this.isWaiting.set(false))).subscribe({
      // By then another template may be open.
      next: () => !this.destroyRef.destroyed && this.close(),
      error: () => undefined,
    });
  }
}
