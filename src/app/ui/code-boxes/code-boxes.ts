import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChildren,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { latinDigits } from '#app/core/text/string-helpers';

const codeLength = 6;

/**
 * One box for each digit of a code. They take a whole code too: pasted, or offered by browser or phone. Some countries
 * have one field for all digits (`inOne`).
 */
@Component({
  selector: 'kav-code-boxes',
  imports: [TranslatePipe],
  template: `
    @for (number of numbers(); track number) {
      <span class="input input--verification-m">
        <span class="input__wrapper">
          <input
            #box
            autocomplete="one-time-code"
            class="input__field"
            inputmode="numeric"
            type="text"
            [attr.aria-label]="
              (inOne() ? 'ui.code-boxes.code' : 'ui.code-boxes.digit') | translate: { number }
            "
            [id]="inOne() ? 'code' : 'code' + number"
            [maxLength]="codeLength"
            (mousedown)="inOne() || select($event, box)"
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
  host: { class: 'code-boxes', '[class.code-boxes--in-one]': 'inOne()', dir: 'ltr' },
  styleUrl: './code-boxes.css',
  encapsulation: ViewEncapsulation.None,
})
export class CodeBoxes {
  private readonly boxes = viewChildren<ElementRef<HTMLInputElement>>('box');
  protected readonly codeLength = codeLength;
  protected readonly numbers = computed(() =>
    Array.from({ length: this.inOne() ? 1 : codeLength }, (_, index) => index + 1),
  );

  readonly inOne = input(false, { transform: booleanAttribute });

  readonly code = signal('');
  readonly isComplete = computed(() => /^\d{6}$/.test(this.code()));
  /** Browser or phone has filled in the code of the message, which needs no second look. */
  readonly autofilled = output();

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      this.focus();
      void this.readMessage(destroyRef);
    });
  }

  /** Where the next digit belongs. A whole code is typed anew. */
  focus(index = this.code().length % this.numbers().length): void {
    this.boxes()[index]?.nativeElement.focus();
  }

  /** A single field keeps its text, selected, so that the next code replaces it. */
  clear(): void {
    if (!this.inOne()) this.fill(0, ' '.repeat(codeLength));
    this.focus();
  }

  /** Left to the browser, a click on a selected digit would end its selection, and the next one typed got lost. */
  protected select(event: Event, box: HTMLInputElement): void {
    event.preventDefault();
    box.focus();
    box.select();
  }

  protected onInputEntry(index: number): void {
    const entry = latinDigits(this.boxes()[index]?.nativeElement.value ?? '');
    const typed = entry.replace(/\D/g, '');
    if (this.inOne()) this.code.set(entry);
    else if (typed.length === codeLength) {
      this.fill(0, typed);
      this.autofilled.emit();
    } else {
      this.fill(index, typed || ' ');
      if (typed) this.focus(Math.min(index + typed.length, codeLength - 1));
    }
  }

  protected onBackspace(event: Event, index: number): void {
    if (this.inOne()) return;
    event.preventDefault();
    this.fill(index, ' ');
    this.focus(index - 1);
  }

  protected onPaste(event: ClipboardEvent): void {
    event.preventDefault();
    this.fillAll(event.clipboardData?.getData('text') ?? '');
  }

  /** Some browsers offer to read the message that brings the code. */
  private async readMessage(destroyRef: DestroyRef): Promise<void> {
    if (!('OTPCredential' in window)) return;
    const waiting = new AbortController();
    destroyRef.onDestroy(() => waiting.abort());
    const request = { otp: { transport: ['sms'] }, signal: waiting.signal };
    const message = await navigator.credentials.get(request).catch(() => null);
    if (message) this.fillAll((message as Credential & { code: string }).code);
  }

  private fillAll(text: string): void {
    // Messages write "123 456".
    const code = latinDigits(text.replace(/\s/g, ''));
    if (this.inOne()) this.fill(0, [code]);
    else if (/^\d+$/.test(code)) this.fill(0, code);
  }

  /** A blank empties its box. */
  private fill(start: number, texts: Iterable<string>): void {
    const boxes = this.boxes().map(({ nativeElement }) => nativeElement);
    [...texts].slice(0, boxes.length - start).forEach((text, index) => {
      const box = boxes[start + index];
      if (box) box.value = text.trim();
    });
    this.code.set(boxes.map(({ value }) => value).join(''));
  }
}
