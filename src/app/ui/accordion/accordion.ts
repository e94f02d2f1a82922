import { NgTemplateOutlet } from '@angular/common';
import {
  booleanAttribute,
  Component,
  computed,
  contentChild,
  input,
  signal,
  TemplateRef,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { uniqueId } from '#app/ui/unique-id';

interface AccordionItem {
  title: string;
  /** Markup, which the framework cleans. */
  description?: string;
  isOpened?: boolean;
}

const shownAtFirst = 5;

/** Questions that unfold their answers. A template between its tags is shown under each answer, or in its place. */
@Component({
  selector: 'kav-accordion',
  imports: [Icon, NgTemplateOutlet, TranslatePipe],
  templateUrl: './accordion.html',
})
export class AccordionComponent {
  readonly items = input.required<readonly AccordionItem[]>();
  /** When false, opening one item closes the others. */
  readonly multiExpand = input(true, { transform: booleanAttribute });
  /** The list shows its first five until somebody asks for the rest. */
  readonly showMoreIsActive = input(true, { transform: booleanAttribute });
  /** Translation keys of what a click on a closed and on an open item does, where the arrow alone won't say it. */
  readonly more = input<string>();
  readonly less = input<string>();
  protected readonly underAnswer = contentChild(TemplateRef);

  protected readonly groupName = uniqueId('accordion');
  protected readonly allItemsVisible = signal(false);
  protected readonly visibleItems = computed(() =>
    this.allItemsVisible() || !this.showMoreIsActive() ? this.items() : this.items().slice(0, shownAtFirst),
  );
  protected readonly hasMore = computed(() => this.showMoreIsActive() && this.items().length > shownAtFirst);
  protected readonly trackingData = trackingData;
}
