/*
 * Hands the template it stands on to the marked text around it, under the name of its mark.
 */
import { Directive, inject, input, OnInit, TemplateRef } from '@angular/core';
import { MarkedText } from './marked-text';

/** Draws the words between `<name>` and `</name>`: `<a *kavMark="'name'; let words">{{ words }}</a>` */
@Directive({ selector: '[kavMark]' })
export class Mark implements OnInit {
  private readonly markedText = inject(MarkedText);
  private readonly template = inject<TemplateRef<{ $implicit: string }>>(TemplateRef);

  readonly name = input.required<string>({ alias: 'kavMark' });

  ngOnInit(): void {
    // A new object is what tells the signal's readers to compute the pieces again. Of two marks
    // with one name, the later one stays.
    this.markedText.templates.update((known) => ({ ...known, [this.name()]: this.template }));
  }

  static ngTemplateContextGuard(_: Mark, context: unknown): context is { $implicit: string } {
    return Boolean(context);
  }
}
