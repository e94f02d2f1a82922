import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { TooltipComponent } from '#app/ui/tooltip/tooltip';

/** Something to do with what a dialog shows. */
export interface ModalAction {
  /** A translation key. */
  caption: string;
  /** The one step that moves on, another way, or what can be done beside them. */
  look: 'main' | 'other' | 'quiet';
  icon?: string;
  /** What it does, as a translation key, where its caption can't say it. */
  explanation?: string;
  isBarred?: boolean;
  /** Reports count the clicks under this name instead of the foot's. */
  pageName?: string;
  /** By which scripts from outside find it. */
  className?: string;
  run: () => void;
}

const modifiers: Record<ModalAction['look'], string> = {
  main: 'rounded common responsive',
  other: 'rounded bordered responsive',
  quiet: 'rectangle-large light',
};

/**
 * The buttons of a dialog. The main one is grey as long as something is missing, and the foot says what. It has the
 * half at the end to itself: whoever discards changes, and presses on, would otherwise confirm the order.
 */
@Component({
  selector: 'kav-modal-foot',
  imports: [ButtonComponent, NgTemplateOutlet, TooltipComponent, TranslatePipe],
  template: `
    <ng-template #button let-action>
      <kav-button
        buttonType="button"
        [buttonClassName]="action.className ?? ''"
        [caption]="action.caption | translate"
        [disabled]="action.isBarred || (action.look === 'main' && missing() !== null)"
        [icon]="action.icon"
        [iconLeft]="true"
        [modifier]="modifierOf(action)"
        [pageName]="action.pageName ?? pageName()"
        (kavClick)="action.run()"
      />
      @if (action.explanation; as text) {
        <kav-tooltip>{{ text | translate }}</kav-tooltip>
      }
    </ng-template>
    @if (missing() || keepsHintPlace()) {
      <span class="hint">{{ missing() ?? '' | translate }}</span>
    }
    @if (quiet().length) {
      <span class="modal__foot-start">
        @for (action of quiet(); track action.caption) {
          <span class="extra">
            <ng-container [ngTemplateOutlet]="button" [ngTemplateOutletContext]="{ $implicit: action }" />
          </span>
        }
      </span>
    }
    @if (others().length || next().length) {
      <span class="ways" [class.ways--beside]="quiet().length && !others().length">
        @if (others().length || !quiet().length) {
          <span class="half">
            @for (action of others(); track action.caption) {
              <ng-container [ngTemplateOutlet]="button" [ngTemplateOutletContext]="{ $implicit: action }" />
            }
          </span>
        }
        <span class="half">
          @for (action of next(); track action.caption) {
            <ng-container [ngTemplateOutlet]="button" [ngTemplateOutletContext]="{ $implicit: action }" />
          }
        </span>
      </span>
    }
  `,
  styles: `
    .modal__foot-start {
      display: contents;
    }
    .extra {
      display: flex;
      align-items: center;
      margin-inline: calc(var(--space-3) * -1) var(--space-1);
    }
    .ways {
      display: flex;
      flex: 1 1 100%;
      align-self: end;
      gap: var(--space-2);
    }
    .ways--beside {
      flex: none;
      inline-size: calc(50% - var(--space-1));
      margin-inline-start: auto;
    }
    .half {
      display: grid;
      flex: 1 1 0;
      gap: var(--space-2);
      min-inline-size: 0;
    }
    .half kav-button {
      display: grid;
    }
    .hint {
      flex: 1 1 100%;
      min-block-size: 1lh;
      font-size: var(--text-s);
    }
    /* The last of several joins a step that stands alone, if need be in two lines. */
    @media (max-width: 767.98px) {
      .modal__foot-start:has(+ .ways--beside) > .extra + .extra:last-child {
        flex: 1 1 50%;
      }
    }
    @media (min-width: 768px) {
      .hint {
        flex: 1 1 9rem;
        align-self: center;
      }
      .modal__foot-start {
        display: flex;
        flex: 1 1 auto;
        flex-wrap: wrap;
        order: -1;
        column-gap: var(--space-2);
      }
      .ways {
        flex: 0 1 auto;
        flex-wrap: wrap;
        justify-content: end;
        inline-size: auto;
      }
      .half {
        flex: none;
        grid-auto-columns: 13rem;
        grid-auto-flow: column;
      }
    }
  `,
  host: { class: 'modal__foot', '[hidden]': '!actions().length' },
})
export class ModalFoot {
  readonly actions = input.required<readonly ModalAction[]>();
  /** A translation key. */
  readonly missing = input<string | null>(null);
  /** Where hints come and go with each change, one would cover the lowest field under the finger that changes it. */
  readonly keepsHintPlace = input(false);
  readonly pageName = input('');

  protected readonly modifierOf = ({ look }: ModalAction) => modifiers[look];
  protected readonly quiet = computed(() => this.actions().filter(({ look }) => look === 'quiet'));
  protected readonly others = computed(() => this.actions().filter(({ look }) => look === 'other'));
  protected readonly next = computed(() => this.actions().filter(({ look }) => look === 'main'));
}
