/*
 * Shows six boxes that act as one field and offers their digits as a signal. Typing, deleting and
 * pasting all end in fill, which writes to the boxes and then reads the code back from them, so
 * that boxes and signal agree. A whole code that arrives in one box is spread over all of them and
 * announced by an output, while a pasted one only fills the boxes.
 */
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { latinDigits } from '#app/core/text/string-helpers';

const codeLength = 6;

/** One box for each digit of a code. They take a whole code too: pasted, or offered by browser or phone. */
@Component({
  selector: 'kav-code-boxes',
  imports: [TranslatePipe],
  template: `
    @for (number of numbers; track number) {
      <span class="input input--verification-m">
        <span class="input__wrapper">
          <input
            #box
            autocomplete="one-time-code"
            class="input__field"
            inputmode="numeric"
            type="text"
            [attr.aria-label]="
              'account.login-with-otp-verification.sms-verification.digit' | translate: { number }
            "
            [id]="'code' + number"
            [maxLength]="numbers.length"
            (click)="box.select()"
            (focus)="box.select()"
            (input)="onInputEntry(number - 1)"
            (keydown.backspace)="onBackspace($event, number - 1)"
            (paste)="onPaste($event)"
          />
        </span>
      </span>
    }
  `,
  // Digits run from left to right in every language.
  host: { class: 'code-boxes', dir: 'ltr' },
})
export class CodeBoxes {
  private readonly boxes = viewChildren<ElementRef<HTMLInputElement>>('box');
  protected readonly numbers = Array.from({ length: codeLength }, (_, index) => index + 1);

  readonly code = signal('');
  /**
   * Empty boxes add nothing to the code, so six characters mean that no box is empty.
   */
  readonly isComplete = computed(() => this.code().length === codeLength);
  /** Browser or phone has filled in the code of the message, which needs no second look. */
  readonly autofilled = output();

  constructor() {
    afterNextRender(() => this.focus());
  }

  /**
   * An index without a box does nothing, which onBackspace relies on in the first box.
   */
  focus(index = 0): void {
    this.boxes()[index]?.nativeElement.focus();
  }

  clear(): void {
    this.fill(0, ' '.repeat(codeLength));
    this.focus();
  }

  protected onInputEntry(index: number): void {
    // Digits of other scripts become Latin ones before the rest is dropped. A letter leaves
    // nothing, and the blank below then empties the box.
    const typed = latinDigits(this.boxes()[index]?.nativeElement.value ?? '').replace(/\D/g, '');
    if (typed.length === codeLength) {
      this.fill(0, typed);
      this.autofilled.emit();
    } else {
      this.fill(index, typed || ' ');
      // Two digits typed into the third box, index 2, fill boxes three and four and move on to the
      // fifth, index 4. From the last box there is no way on, so the focus stays.
      if (typed) this.focus(Math.min(index + typed.length, codeLength - 1));
    }
  }

  protected onBackspace(event: Event, index: number): void {
    // The browser would delete too, and only in the box itself. Here one key press empties the box
    // and steps back.
    event.preventDefault();
    this.fill(index, ' ');
    this.focus(index - 1);
  }

  protected onPaste(event: ClipboardEvent): void {
    event.preventDefault();
    const text = latinDigits(event.clipboardData?.getData('text').trim() ?? '');
    // Pasting starts at the first box, whichever has the focus. Text with anything but digits
    // inside is ignored, and of eight digits the last two are dropped, as there are no boxes for
    // them.
    if (/^\d+$/.test(text)) this.fill(0, text);
  }

  /** A blank empties its box. */
  private fill(start: number, characters: string): void {
    const boxes = this.boxes().map(({ nativeElement }) => nativeElement);
    boxes.slice(start, start + characters.length).forEach((box, index) => {
      box.value = characters.charAt(index).trim();
    });
    // Setting a value by code fires no input event, so the signal has to be brought up to date
    // here.
    this.code.set(boxes.map(({ value }) => value).join(''));
  }
}
