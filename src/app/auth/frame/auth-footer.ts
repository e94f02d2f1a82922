/*
 * Puts together the links of the sign-in frame from settings, country rules, documents and the
 * present address. Settings, documents and address are signals, so the legal links follow later
 * changes, while the cookie links are decided once, at creation. Clicks open a modal or the
 * consent dialog, and one helper builds the tracking data.
 */
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { openConsentDialog } from '#app/core/consent/consent-dialog';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { StandingPage } from '#app/core/router-state/standing-page';
import { selectSettingsData, selectSupportEmail, selectSupportPhone } from '#app/core/settings/selectors';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import type { PlainModalId } from '#app/ui/modals/modal-types';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { guestDocuments } from './guest-documents';

/** Legal texts, and help for whoever cannot sign in. */
@Component({
  selector: 'kav-auth-footer',
  imports: [Icon, RouterLink, TranslatePipe],
  templateUrl: './auth-footer.html',
  styleUrl: './auth-footer.css',
})
export class AuthFooter {
  private readonly modalService = inject(ModalService);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly documents = guestDocuments();
  private readonly url = inject(StandingPage).url;

  protected readonly rules = injectCountryRules();
  /**
   * Needs `rules` to be set by the field above. FeaturesService is injected only where the country
   * links its cookie policy.
   */
  protected readonly hasCookieLinks = this.rules.linksCookiePolicy && inject(FeaturesService).CookieWall;

  /**
   * Entries whose switch is off drop out, and terms stay ahead of privacy. The document is passed
   * on as it is; only isOn is filtered here.
   */
  protected readonly legalLinks = computed(() => {
    const { showTermsAndConditionOnSignInFooter, showPrivacyLinkOnSignInFooter } = this.settings();
    const { terms, privacy } = this.documents();
    return [
      {
        isOn: showTermsAndConditionOnSignInFooter,
        document: terms,
        title: 'shared.footer.terms-title',
        modal: ModalId.termsAndConditions,
      },
      {
        isOn: showPrivacyLinkOnSignInFooter && !this.hidesPrivacyLink(),
        document: privacy,
        title: 'shared.footer.privacy-policy-title',
        modal: ModalId.privacyPolicy,
      },
    ].filter(({ isOn }) => isOn);
  });
  protected readonly email = inject(Store).selectSignal(selectSupportEmail);
  protected readonly phone = inject(Store).selectSignal(selectSupportPhone);

  protected readonly ModalId = ModalId;

  /** Some countries leave it out for who has just got his account. */
  private hidesPrivacyLink(): boolean {
    // Both must hold: with the rule on, '/child-account-activated?x=1' hides the link and
    // '/account/sign-in' does not. A missing rule counts as false.
    return Boolean(this.rules.hidesPrivacyLinks) && this.url().startsWith('/child-account-activated');
  }

  protected open(id: PlainModalId): void {
    this.modalService.toggleModal(id, true);
  }

  protected openCookieSettings(): void {
    openConsentDialog('Privacy');
  }

  protected tracking(text: string): string {
    return trackingData('link_click', text, 'Login');
  }
}
