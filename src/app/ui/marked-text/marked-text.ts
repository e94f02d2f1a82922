import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  contentChildren,
  Directive,
  inject,
  input,
  TemplateRef,
  ViewEncapsulation,
} from '@angular/core';
import { injectTexts } from '#app/core/language/texts';

/** Draws the words between `<name>` and `</name>`: `<a *kavMark="'name'; let words">{{ words }}</a>` */
@Directive({ selector: '[kavMark]' })
export class Mark {
  readonly name = input.required<string>({ alias: 'kavMark' });
  readonly template = inject<TemplateRef<{ $implicit: string }>>(TemplateRef);

  static ngTemplateContextGuard(_: Mark, context: unknown): context is { $implicit: string } {
    return Boolean(context);
  }
}

/** Stands for the sign "<" in a value while marks are looked for: what comes from outside marks nothing. */
const stand = '\ue000';
const withoutMarks = (value: unknown): unknown =>
  typeof value === 'string' ? value.replaceAll('<', stand) : value;

/**
 * A text with marks around some of its words. `<b>` is bold, `<phone>` and `<email>` make links of what they hold, and
 * a template between the tags draws any other. Line breaks stay. Nothing in a text is markup, and a value marks nothing.
 */
@Component({
  selector: 'kav-marked-text',
  imports: [NgTemplateOutlet],
  template: `
    @for (piece of pieces(); track $index) {
      @if (templates()[piece.mark]; as template) {
        <ng-container *ngTemplateOutlet="template; context: { $implicit: piece.words }" />
      } @else if (piece.mark === 'b') {
        <b>{{ piece.words }}</b>
      } @else if (piece.mark) {
        <a dir="ltr" [href]="(piece.mark === 'phone' ? 'tel:' : 'mailto:') + piece.words">{{
          piece.words
        }}</a>
      } @else {
        <ng-container>{{ piece.words }}</ng-container>
      }
    }
  `,
  styles: 'kav-marked-text { white-space: pre-line; }',
  encapsulation: ViewEncapsulation.None,
})
export class MarkedText {
  private readonly textOf = injectTexts();
  private readonly marks = contentChildren(Mark);

  /** A translation key, or a ready text. */
  readonly text = input.required<string>();
  readonly values = input<Record<string, unknown>>();

  protected readonly templates = computed(() =>
    Object.fromEntries(this.marks().map(({ name, template }) => [name(), template])),
  );
  protected readonly pieces = computed(() => {
    const values = Object.entries(this.values() ?? {}).map(([name, value]) => [name, withoutMarks(value)]);
    const text = this.textOf(this.text(), Object.fromEntries(values) as object);
    // Between two plain pieces stand the name of a mark and its words.
    const parts = text.split(/<(\w+)>(.*?)<\/\1>/s).map((part) => part.replaceAll(stand, '<'));
    return parts.flatMap((words, index) =>
      index % 3 === 1 || !words ? [] : [{ words, mark: index % 3 ? (parts[index - 1] ?? '') : '' }],
    );
  });
}
