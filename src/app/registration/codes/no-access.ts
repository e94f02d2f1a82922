import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AccordionComponent } from '#app/ui/accordion/accordion';
import { supportContacts } from '../support-contacts';

/** Helps whoever cannot read the messages that bring a code. */
@Component({
  selector: 'kav-no-access',
  imports: [AccordionComponent, TranslatePipe],
  template: `
    @let text = 'account.forgot-password.do-not-have-access' + (channel() ? '-' + channel() : '');
    <kav-accordion
      [items]="[{ title: text | translate, description: text + '-description' | translate: contacts() }]"
    />
  `,
})
export class NoAccess {
  protected readonly contacts = supportContacts();

  /** Empty where the message may come either way. */
  readonly channel = input<'phone' | 'email' | ''>('');
}
