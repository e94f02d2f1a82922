/*
 * Renders the examples from the record in `examples.ts` as one long page, each in a section under
 * its name. The `keyvalue` pipe sorts by key, so the sections follow the alphabet and not the
 * order in which the record is written. `NgComponentOutlet` creates the components without passing
 * inputs, so an example has to bring its own data.
 */
import { KeyValuePipe, NgComponentOutlet } from '@angular/common';
import { Component, DOCUMENT, inject, signal } from '@angular/core';
import { examples } from './examples';

/** The shared controls in all their states, for developers. */
@Component({
  selector: 'app-root',
  imports: [KeyValuePipe, NgComponentOutlet],
  template: `
    <header>
      <h1>Shared controls</h1>
      <label>
        <input type="checkbox" [checked]="isRightToLeft()" (change)="turn()" />
        Right to left
      </label>
    </header>
    <main>
      @for (example of examples | keyvalue; track example.key) {
        <section>
          <h2>{{ example.key }}</h2>
          <ng-container [ngComponentOutlet]="example.value" />
        </section>
      }
    </main>
  `,
  styles: `
    :host {
      display: block;
      max-inline-size: 70rem;
      margin-inline: auto;
      padding: var(--space-6) var(--page-gutter);
    }
    header {
      display: flex;
      justify-content: space-between;
      align-items: center;
    }
    section {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-4);
      padding-block: var(--space-6);
      border-block-end: 1px solid var(--color-line);
    }
  `,
})
export class Gallery {
  private readonly root = inject(DOCUMENT).documentElement;

  protected readonly examples = examples;
  protected readonly isRightToLeft = signal(false);

  /**
   * The signal is flipped first and then read back for `dir`, which sits on the root element so
   * that the whole document turns, not just this component.
   */
  protected turn(): void {
    this.isRightToLeft.update((isRightToLeft) => !isRightToLeft);
    this.root.dir = this.isRightToLeft() ? 'rtl' : 'ltr';
  }
}
