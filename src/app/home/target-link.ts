import { booleanAttribute, Directive, inject, input, output } from '@angular/core';
import { Router } from '@angular/router';

/** The browser opens a tab or a window of its own. */
export const opensBeside = ({ ctrlKey, metaKey, shiftKey }: MouseEvent): boolean =>
  ctrlKey || metaKey || shiftKey;

export const leavesClient = (target: string): boolean => /^https?:\/\//i.test(target);

/** Leads to what the server names: a page of the client, or an address outside, which opens beside it. */
@Directive({
  selector: 'a[kavTarget]',
  host: {
    '[href]': 'target()',
    '[attr.target]': 'isOutside() && !staysInTab() ? "_blank" : null',
    '[attr.rel]': 'isOutside() ? "noopener noreferrer" : null',
    '(click)': 'follow($event)',
  },
})
export class TargetLink {
  private readonly router = inject(Router);
  readonly target = input.required<string>({ alias: 'kavTarget' });
  /** Also when it leads outside. */
  readonly staysInTab = input(false, { transform: booleanAttribute });
  /** Just before it leads on. */
  readonly followed = output();

  protected isOutside(): boolean {
    return leavesClient(this.target());
  }

  protected follow(event: MouseEvent): void {
    this.followed.emit();
    if (this.isOutside() || opensBeside(event)) return;
    event.preventDefault();
    void this.router.navigateByUrl(this.target());
  }
}
