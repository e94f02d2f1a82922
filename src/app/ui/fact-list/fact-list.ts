import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';

export interface Fact {
  icon: string;
  /** A translation key. */
  title: string;
  /** Ready texts, one below the other. */
  lines: readonly (string | undefined)[];
  /** The list shows it below the lines, as a link that calls. */
  phone?: string;
}

/** What does not apply is no fact, so that a list of them can name its conditions. */
export type PossibleFact = Fact | false | null | undefined | '';

/** When, where, from whom: each with its sign. Those that have nothing to say are left out. */
@Component({
  selector: 'kav-fact-list',
  imports: [Icon, TranslatePipe],
  template: `
    <dl class="facts" [class.facts--wide]="isWide()">
      @for (fact of shown(); track fact.title) {
        <div class="facts__fact">
          <dt>
            <span class="facts__icon"><kav-icon [name]="fact.icon" /></span>
            {{ fact.title | translate }}
          </dt>
          @for (line of fact.lines; track $index) {
            @if (line) {
              <dd>{{ line }}</dd>
            }
          }
          @if (fact.phone; as phone) {
            <dd>
              <a class="reach" [href]="'tel:' + phone"
                ><bdi dir="ltr">{{ phone }}</bdi></a
              >
            </dd>
          }
        </div>
      }
    </dl>
  `,
  styles: `
    .facts {
      display: grid;
      gap: var(--space-3);
      margin: 0;
    }
    .facts--wide {
      grid-template-columns: repeat(auto-fill, minmax(min(13rem, 100%), 1fr));
    }
    .facts__fact {
      position: relative;
      min-inline-size: 0;
      padding-inline-start: calc(var(--icon-m) + var(--space-3));
    }
    .facts__icon {
      position: absolute;
      inset-inline-start: 0;
      color: var(--color-text);
    }
    dt {
      font-size: var(--text-s);
      line-height: var(--line-s);
      color: var(--color-text-quiet);
    }
    dd {
      margin: 0;
      font-weight: var(--weight-strong);
      overflow-wrap: anywhere;
    }
  `,
})
export class FactList {
  readonly facts = input.required<readonly PossibleFact[]>();
  /** Side by side, where there is room. */
  readonly isWide = input(false);

  protected readonly shown = computed(() =>
    this.facts().filter((fact): fact is Fact => Boolean(fact && (fact.lines.some(Boolean) || fact.phone))),
  );
}
