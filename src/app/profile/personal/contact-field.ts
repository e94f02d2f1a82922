import { computed, DestroyRef, effect, inject, Signal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ValidatorFn } from '@angular/forms';
import { map } from 'rxjs';
import { judgeAs } from '#app/ui/validators/judge-as';
import type { ContactMethod } from './contact-method';

const tickTime = 10_000;

/** A phone number or e-mail address that is being changed. `saved` is the one that the server holds. */
export class ContactField {
  private readonly destroyRef = inject(DestroyRef);
  private tick?: ReturnType<typeof setTimeout>;

  readonly control = new FormControl('', { nonNullable: true });
  readonly form: FormGroup;
  readonly isSubmitted = signal(false);
  readonly isTickVisible = signal(false);

  private readonly typed = toSignal(
    this.control.events.pipe(
      map(() => {
        const { value, valid: isValid, dirty: isDirty } = this.control;
        return { value, isValid, isDirty };
      }),
    ),
    { initialValue: { value: '', isValid: true, isDirty: false } },
  );
  readonly isValid = computed(() => this.typed().isValid);
  /** Nobody is told off for a field that he has not touched. */
  readonly isJudged = computed(() => this.isSubmitted() || this.typed().isDirty);
  /** What is sent: without the blanks that people group digits with. */
  readonly value = computed(() => this.clean(this.typed().value));
  readonly isChanged = computed(() => this.value() !== this.clean(this.saved()));
  readonly canSave = computed(() => this.isChanged() && this.isValid());

  constructor(
    readonly method: ContactMethod,
    private readonly saved: Signal<string>,
    private readonly clean: (typed: string) => string,
    validators: ValidatorFn[],
  ) {
    this.control.setValidators(judgeAs(clean, validators));
    this.form = new FormGroup({ [method.toLowerCase()]: this.control });
    effect(() => {
      const text = this.saved();
      if (this.control.pristine) this.control.setValue(text);
    });
    this.destroyRef.onDestroy(() => clearTimeout(this.tick));
  }

  /** It stays until somebody types. */
  refuse(custom: string): void {
    this.control.setErrors({ custom });
  }

  /** What was typed on an earlier visit. */
  goOnWith(text: string): void {
    this.control.setValue(text);
    this.control.markAsDirty();
  }

  markSaved(): void {
    this.control.markAsPristine();
    this.isTickVisible.set(true);
    clearTimeout(this.tick);
    this.tick = setTimeout(() => this.isTickVisible.set(false), tickTime);
  }
}
