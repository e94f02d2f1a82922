import { afterNextRender, Directive, ElementRef, inject, Injector } from '@angular/core';

/** Takes a person who sent a form with mistakes to the first of them: `<form kavFocusInvalid>`. */
@Directive({ selector: 'form[kavFocusInvalid]', host: { '(submit)': 'focusFirst()' } })
export class FocusInvalid {
  private readonly form = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  protected focusFirst(): void {
    const mistakes = '[aria-invalid=true], input[type=checkbox]:invalid';
    afterNextRender(() => this.form.querySelector<HTMLElement>(mistakes)?.focus(), {
      injector: this.injector,
    });
  }
}
