/*
 * Draws a button for each template or suggestion that it is given, and emits the whole object when
 * one is pressed. It keeps no selection itself: the parent passes the id of the selected one back
 * in, and that marks the current button.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';

/** Templates, or suggestions, to choose from. */
@Component({
  selector: 'kav-template-list',
  imports: [Icon, TranslatePipe],
  template: `
    <ul>
      @for (template of templates(); track template.id) {
        <li>
          <button
            class="template"
            type="button"
            [attr.aria-current]="template.id === selectedId()"
            [attr.data-tracking]="trackingData('Block_click', template.name, pageName())"
            (click)="choose.emit(template)"
          >
            <span class="template__name">{{ template.name }}</span>
            <span class="template__count">{{
              'order-template.order-templates.items-count-multiple'
                | translate: { count: template.items.length }
            }}</span>
            <kav-icon name="arrow-right" />
          </button>
        </li>
      }
    </ul>
  `,
  styleUrl: './template-list.css',
})
export class TemplateList {
  readonly templates = input.required<readonly OrderTemplate[]>();
  /**
   * Stays undefined while nothing is selected, and then no button is marked as the current one.
   */
  readonly selectedId = input<string>();
  readonly pageName = input.required<string>();
  readonly choose = output<OrderTemplate>();

  /**
   * The HTML above can call only what the class has as a member, so the imported function needs a
   * field.
   */
  protected readonly trackingData = trackingData;
}
