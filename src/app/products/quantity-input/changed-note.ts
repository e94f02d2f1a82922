/*
 * Draws a short warning for a line and, if it stands in the document by then, reports the line to
 * LineNews as seen and has the same words read aloud.
 */
import { LiveAnnouncer } from '@angular/cdk/a11y';
import { Component, ElementRef, inject, input, type OnInit } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LineNews } from '#app/cart/index';
import { injectTexts } from '#app/core/language/texts';
import { Icon } from '#app/ui/icon/icon';

/** Below a quantity that others have changed just before the user did. */
@Component({
  selector: 'kav-changed-note',
  imports: [Icon, TranslatePipe],
  template: `<kav-icon modifier="icon--s" name="careful" />{{ 'products.changed-elsewhere' | translate }}`,
  host: { class: 'quantity-input__note' },
})
export class ChangedNote implements OnInit {
  private readonly announcer = inject(LiveAnnouncer);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly lineNews = inject(LineNews);
  private readonly textOf = injectTexts();

  readonly line = input.required<Parameters<LineNews['noteSeen']>[0]>();

  /**
   * A required input throws when it is read before it is set, so this cannot move into the
   * constructor.
   */
  ngOnInit(): void {
    // The checkout shows its lines without their quantity fields.
    if (!this.element.isConnected) return;
    // Stays behind the check above: news that counts as seen without being drawn would reach
    // nobody.
    this.lineNews.noteSeen(this.line());
    void this.announcer.announce(this.textOf('products.changed-elsewhere'));
  }
}
