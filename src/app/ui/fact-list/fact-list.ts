import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';

export interface Fact {
  icon: string;
  /** A translation key. */
  title: string;
  /** Ready texts, one below the other. */
  lines: readonly (string | undefined)[];
  /** Makes the last line a link that calls. */
  phone?: string;
}

/** When, where, from whom: each with its sign. */
@Component({
  selector: 'kav-fact-list',
  imports: [Icon, TranslatePipe],
  template: `
    <dl class="facts">
      @for (fact of facts(); track fact.title) {
        <kav-icon [name]="fact.icon" />
        <div>
          <dt>{{ fact.title | translate }}</dt>
          @for (line of fact.lines; track $index) {
            @if (line) {
              <dd>{{ line }}</dd>
            }
          }
          @if (fact.phone; as phone) {
            <dd>
              <a [href]="'tel:' + phone"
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
      grid-template-columns: auto minmax(0, 1fr);
      gap: var(--space-3);
      margin: 0;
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
  readonly facts = input.required<readonly Fact[]>();
}
