/*
 * Offers reasons as checkboxes, with one more that opens a field for the customer's own words.
 * Ticks and words are kept in signals here, and isReady, derived from them, enables the button
 * that emits given. The component closes nothing itself: the parent acts on given and back, and
 * supplies the beginning of the translation keys through texts.
 */
import { Component, computed, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { OwnWords } from '../own-words';

export interface ChosenReasons {
  /** In the order in which they were ticked. */
  listed: readonly string[];
  /** The customer's own words, or none. */
  other: string;
}

/** The content of a dialog that goes on with at least one reason. */
@Component({
  selector: 'kav-reason-choice',
  imports: [ButtonComponent, CheckboxComponent, OwnWords, TranslatePipe],
  template: `
    <div class="modal__head">
      <h2 class="modal__title">{{ texts() + 'title' | translate }}</h2>
    </div>
    <div class="modal__content stack">
      <p>{{ texts() + 'title-text' | translate }}</p>
      <fieldset class="stack stack--close">
        <legend>{{ texts() + 'reasons-title' | translate }}</legend>
        @for (reason of reasons(); track reason) {
          <kav-checkbox [isChecked]="listed().includes(reason)" (statusChanged)="tick(reason, $event)">
            {{ reason }}
          </kav-checkbox>
        }
        <kav-checkbox [isChecked]="hasOther()" (statusChanged)="hasOther.set($event)">
          {{ texts() + 'reason-other-title' | translate }}
        </kav-checkbox>
        @if (hasOther()) {
          <kav-own-words [label]="texts() + 'reason-other-placeholder' | translate" [(text)]="words" />
        }
      </fieldset>
    </div>
    <div class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded bordered responsive"
        [caption]="texts() + 'back-button' | translate"
        (kavClick)="back.emit()"
      />
      <kav-button
        buttonType="button"
        modifier="rounded common responsive"
        [caption]="texts() + confirm() | translate"
        [disabled]="!isReady()"
        (kavClick)="given.emit({ listed: listed(), other: other() })"
      />
    </div>
  `,
})
export class ReasonChoice {
  /**
   * Reasons are told apart by their text alone, so two equal texts would be ticked together.
   */
  readonly reasons = input.required<readonly string[]>();
  /** The beginning of all translation keys. */
  readonly texts = input.required<string>();
  /** Its end for the button that goes on. */
  readonly confirm = input.required<string>();
  /**
   * Emitted by a button that is disabled until isReady, so at least one reason is listed or other
   * is not empty.
   */
  readonly given = output<ChosenReasons>();
  readonly back = output();

  protected readonly listed = signal<readonly string[]>([]);
  protected readonly hasOther = signal(false);
  protected readonly words = signal('');
  /**
   * Unticking the box empties the result but keeps the typed words, which return when it is ticked
   * again. Blanks alone count as no words.
   */
  protected readonly other = computed(() => (this.hasOther() ? this.words().trim() : ''));
  protected readonly isReady = computed(() => this.listed().length > 0 || Boolean(this.other()));

  /**
   * The reason is first removed and then, if ticked, added at the end, so it never stands twice.
   * From A and B, ticking C gives A, B, C; unticking A leaves B, C; ticking A again gives B, C, A.
   */
  protected tick(reason: string, isTicked: boolean): void {
    this.listed.update((listed) => [
      ...listed.filter((other) => other !== reason),
      ...(isTicked ? [reason] : []),
    ]);
  }
}
