/*
 * Shows the contact details an outlet can use, all read from the store: a sales representative if
 * there is one, then the support address and number. Details without a value are left out of the
 * page. Outlet users also get the contact form underneath. The connection state decides whether
 * the details are links or plain text.
 */
import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectOutletWithRepresentative, selectUserType } from '#app/core/auth-state/selectors';
import { isOutletUser } from '#app/core/session/sides';
import { selectOnline, selectSupportEmail, selectSupportPhone } from '#app/core/settings/selectors';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { ContactForm } from './contact-form';

/** Whom an outlet can turn to: its sales representative and the brewer's support. */
@Component({
  selector: 'kav-opco-info',
  imports: [ContactForm, Icon, TranslatePipe],
  template: `
    <h2 class="panel__title">{{ 'account.profile.opco-info.title' | translate }}</h2>
    @if (representative(); as person) {
      <h3>{{ 'account.profile.opco-info.sales-representative' | translate }}</h3>
      @if (person.ruvRepresentativeName; as name) {
        <span class="line"><kav-icon modifier="icon--s" name="profile" /> {{ name }}</span>
      }
      @if (person.ruvRepresentativePhoneNumber; as phone) {
        <a class="line" [attr.href]="isOnline() ? 'tel:' + phone : null">
          <kav-icon modifier="icon--s" name="phone" /> <span dir="ltr">{{ phone }}</span>
        </a>
      }
    }
    <h3>{{ 'account.profile.opco-info.contact-support' | translate }}</h3>
    @if (email(); as email) {
      <a
        class="line"
        [attr.data-tracking]="tracking('Contact Email')"
        [attr.href]="isOnline() ? 'mailto:' + email : null"
      >
        <kav-icon modifier="icon--s" name="email" /> {{ email }}
      </a>
    }
    @if (phone(); as phone) {
      <a
        class="line"
        [attr.data-tracking]="tracking('Contact Number')"
        [attr.href]="isOnline() ? 'tel:' + phone : null"
      >
        <kav-icon modifier="icon--s" name="phone" /> <span dir="ltr">{{ phone }}</span>
      </a>
    }
    @if (isCustomer()) {
      <kav-contact class="write" pageName="Profile" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    h3 {
      margin-block-start: var(--space-3);
      font-size: var(--text-m);
    }
    .line {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      min-block-size: var(--control-s);
      overflow-wrap: anywhere;
    }
    .write {
      margin-block-start: var(--space-6);
    }
  `,
  host: { class: 'panel panel--sunken' },
})
export class OpcoInfo {
  private readonly store = inject(Store);
  private readonly userType = this.store.selectSignal(selectUserType);

  protected readonly email = this.store.selectSignal(selectSupportEmail);
  protected readonly phone = this.store.selectSignal(selectSupportPhone);
  /**
   * While offline the href becomes null, which removes the attribute: the address or number stays
   * readable but can no longer be followed.
   */
  protected readonly isOnline = this.store.selectSignal(selectOnline);
  /**
   * Decides whether the contact form is created at all; for other users its request for topics is
   * therefore never made from here.
   */
  protected readonly isCustomer = computed(() => isOutletUser(this.userType()));
  /**
   * Without a value the whole block goes, heading included. Name and phone are tested separately
   * inside it, so one may be shown without the other.
   */
  protected readonly representative = this.store.selectSignal(selectOutletWithRepresentative);

  /**
   * Builds the tracking value for the two support links, which differ in the link name alone;
   * tracking('Contact Email') reports a link_click under 'Contact'. The representative's phone
   * link carries none.
   */
  protected tracking(link: string): string {
    return trackingData('link_click', link, 'Contact');
  }
}
