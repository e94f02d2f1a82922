import { Component, ElementRef, inject, input, model, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Badge } from '#app/ui/badge/badge';
import { trackingData } from '#app/ui/bem';

export interface Tab {
  id: string;
  /** A translation key. */
  title: string;
  count?: number;
}

/** Views of one page. The page shows the one that `selected` names; pages of their own are links instead. */
@Component({
  selector: 'kav-tabs',
  imports: [Badge, TranslatePipe],
  template: `
    <div class="tabs">
      <div class="tabs__strip" role="tablist" [attr.aria-label]="label()">
        @for (tab of tabs(); track tab.id) {
          <button
            class="tabs__tab"
            role="tab"
            type="button"
            [attr.data-tracking]="
              pageName() ? trackingData('button_click', tab.title | translate, pageName()) : null
            "
            [attr.aria-selected]="tab.id === selected()"
            [class.tabs__tab--active]="tab.id === selected()"
            [tabindex]="tab.id === selected() ? 0 : -1"
            (click)="choose(tab.id)"
            (keydown.arrowleft)="step($event, -1)"
            (keydown.arrowright)="step($event, 1)"
          >
            {{ tab.title | translate }}
            <kav-badge look="quiet" [count]="tab.count ?? 0" />
          </button>
        }
      </div>
    </div>
  `,
  styles: `
    kav-badge:not(:empty) {
      margin-inline-start: var(--space-1);
    }
  `,
})
export class Tabs {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly tabs = input.required<readonly Tab[]>();
  /** The id of a tab. */
  readonly selected = model.required<string>();
  /** Says to screen readers what the tabs divide. */
  readonly label = input.required<string>();
  /** Where the business counts the taps. */
  readonly pageName = input<string>();
  /** A tap on the tab that is open already. */
  readonly chosenAgain = output();

  protected readonly trackingData = trackingData;

  protected choose(id: string): void {
    if (id === this.selected()) this.chosenAgain.emit();
    else this.selected.set(id);
  }

  /** The keyboard moves as the eye does, also from right to left, and round at the ends. */
  protected step(event: Event, towardsRight: 1 | -1): void {
    event.preventDefault();
    const step = getComputedStyle(this.element).direction === 'rtl' ? -towardsRight : towardsRight;
    const tabs = this.tabs();
    const index = tabs.findIndex(({ id }) => id === this.selected());
    const next = (index + step + tabs.length) % tabs.length;
    this.selected.set(tabs[next]?.id ?? this.selected());
    this.element.querySelectorAll<HTMLElement>('[role=tab]')[next]?.focus();
  }
}
