import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input, signal, TemplateRef } from '@angular/core';
import { injectTexts } from '#app/core/language/texts';

/** Values have it in place of "<" while marks are looked for: what comes from outside marks nothing. */
const stand = '\ue000';

/**
 * A text with marks around some of its words. `<b>` is bold, `<phone>` and `<email>` make links of what they hold,
 * `<restart>` opens the same page anew, and a template between the tags draws any other. Line breaks stay. Nothing in
 * a text is markup, and a value marks nothing.
 */
@Component({
  selector: 'kav-marked-text',
  imports: [NgTemplateOutlet],
  template: `
    @for (piece of pieces(); track $index) {
      @if (piece.template; as template) {
        <ng-container *ngTemplateOutlet="template; context: { $implicit: piece.words }" />
      } @else if (piece.mark === 'b') {
        <b>{{ piece.words }}</b>
      } @else if (piece.mark) {
        <a [href]="piece.address"
          ><bdi>{{ piece.words }}</bdi></a
        >
      } @else {
        <ng-container>{{ piece.words }}</ng-container>
      }
    }
  `,
  host: { style: 'white-space: pre-line' },
})
export class MarkedText {
  private readonly textOf = injectTexts();
  /** Those between the tags, which make themselves known. */
  readonly templates = signal<Partial<Record<string, TemplateRef<{ $implicit: string }>>>>({});

  /** A translation key, or a ready text. */
  readonly text = input.required<string>();
  readonly values = input<Record<string, unknown>>();

  protected readonly pieces = computed(() => {
    const values = { ...this.values() };
    for (const name in values) {
      const value = values[name];
      if (typeof value === 'string') values[name] = value.replaceAll('<', stand);
    }
    const text = this.textOf(this.text(), values);
    // Between two plain pieces stand the name of a mark and its words.
    const parts = text.split(/<(\w+)>(.*?)<\/\1>/s).map((part) => part.replaceAll(stand, '<'));
    return parts.flatMap((words, index) => {
      if (index % 3 === 1) return [];
      const mark = (index % 3 && parts[index - 1]) || '';
      const scheme = { phone: 'tel:', email: 'mailto:' }[mark];
      return {
        words,
        mark,
        address: scheme ? scheme + words : location.pathname,
        template: this.templates()[mark],
      };
    });
  });
}
