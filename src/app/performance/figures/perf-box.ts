/*
 * Draws a heading button with an icon, a title and a figure, above a content area that stays
 * hidden while the box is closed. The open state belongs to the parent: a click only emits an
 * event, and nothing unfolds until the parent changes the input. Projected content is hidden and
 * not removed, so it exists from the start even in a closed box.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';
import { NoTooltip } from '#app/ui/no-tooltip';
import { uniqueId } from '#app/ui/unique-id';

/** One figure, which unfolds what it is made of. */
@Component({
  selector: 'kav-perf-box',
  hostDirectives: [NoTooltip],
  imports: [Icon, TranslatePipe],
  template: `
    <h2 class="box__head">
      <button
        class="box__button"
        type="button"
        [attr.aria-controls]="id"
        [attr.aria-expanded]="isOpen()"
        (click)="toggled.emit()"
      >
        <kav-icon [name]="icon()" />
        <span class="box__text">
          <span class="box__title">{{ title() | translate }}</span>
          <span class="box__value" [class.box__value--negative]="isNegative()">{{ value() }}</span>
        </span>
        <kav-icon modifier="icon--s" [name]="isOpen() ? 'arrow-up' : 'arrow-down'" />
      </button>
    </h2>
    <div class="box__content" [hidden]="!isOpen()" [id]="id"><ng-content /></div>
  `,
  styles: `
    :host {
      display: block;
      border: 1px solid var(--color-line);
      border-radius: var(--radius-l);
      overflow: hidden;
    }
    .box__head {
      margin: 0;
      font: inherit;
    }
    .box__button {
      display: flex;
      align-items: center;
      /* Very large letters leave the room of a phone to the figure. */
      gap: min(var(--space-3), 3.5vi);
      inline-size: 100%;
      min-block-size: 3.5rem;
      padding: var(--space-3) min(var(--space-4), 4.5vi);
      border: 0;
      background: none;
      font: inherit;
      text-align: start;
      cursor: pointer;
    }
    .box__button:hover {
      background: var(--color-hover);
    }
    /* With large letters the figure goes below its name. */
    .box__text {
      display: flex;
      flex: 1;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 var(--space-3);
      min-inline-size: 0;
    }
    .box__title {
      font-weight: var(--weight-strong);
    }
    .box__value {
      margin-inline-start: auto;
      font-size: var(--text-l);
      line-height: var(--line-l);
      font-weight: var(--weight-heavy);
      text-align: end;
    }
    .box__value--negative {
      color: var(--color-wrong);
    }
    .box__content {
      padding: 0 var(--space-4) var(--space-4);
    }
  `,
})
export class PerfBox {
  readonly icon = input.required<string>();
  /** A translation key. */
  readonly title = input.required<string>();
  /**
   * Printed as it comes, so the parent hands it over already written in the user's format. Left
   * empty, only the title is seen.
   */
  readonly value = input('');
  readonly isNegative = input(false);
  /**
   * Required, as the box keeps no state of its own that could differ from the parent's.
   */
  readonly isOpen = input.required<boolean>();
  /**
   * Carries no value: whether the click opens or closes is for the parent to decide.
   */
  readonly toggled = output();

  /**
   * Joins the button's `aria-controls` with the content. It's made for each instance, as a fixed
   * id would repeat on a page with several boxes.
   */
  protected readonly id = uniqueId('perf-box');
}
