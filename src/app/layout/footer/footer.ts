import { Component, computed, DOCUMENT, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { OPCO_CONFIGURATION } from '#app/core/config/opco-configuration';
import { openConsentDialog } from '#app/core/consent/consent-dialog';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { StandingPage } from '#app/core/router-state/standing-page';
import { selectSupport, selectSupportEmail, selectSupportPhone } from '#app/core/settings/selectors';
import { LegalAgreementService } from '#app/legal/index';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { VietnamLegalLinks } from './vietnam-legal-links';

/** Legal texts and the ways to reach somebody; a country decides which there are. */
@Component({
  selector: 'kav-footer',
  imports: [Icon, RouterLink, TranslatePipe, VietnamLegalLinks],
  templateUrl: './footer.html',
  styleUrl: './footer.css',
  encapsulation: ViewEncapsulation.None,
})
export class Footer {
  private readonly modalService = inject(ModalService);
  private readonly window = inject(DOCUMENT).defaultView;
  private readonly support = inject(Store).selectSignal(selectSupport);
  private readonly supportEmail = inject(Store).selectSignal(selectSupportEmail);

  protected readonly configuration = inject(OPCO_CONFIGURATION);
  protected readonly rules = injectCountryRules();
  protected readonly hasCookieWall = inject(FeaturesService).CookieWall;
  protected readonly terms = toSignal(inject(LegalAgreementService).currentTermsAndConditions$);
  protected readonly url = inject(StandingPage).url;

  protected readonly phone = inject(Store).selectSignal(selectSupportPhone);
  protected readonly chat = computed(() => {
    const { displayInstantMessagingDetails, instantMessagingURL, textForInstantMessagingLink } =
      this.support();
    return displayInstantMessagingDetails && instantMessagingURL && textForInstantMessagingLink
      ? { url: instantMessagingURL, text: textForInstantMessagingLink }
      : null;
  });
  /** A chat takes its place. */
  protected readonly email = computed(() => (this.chat() ? '' : this.supportEmail()));

  protected read(document: 'termsAndConditions' | 'privacyPolicy'): void {
    this.modalService.toggleModal(ModalId[document], true);
  }

  protected openCookieSettings(): void {
    openConsentDialog(this.rules.consentManager ?? 'Privacy');
  }

  protected scrollToTop(): void {
    this.window?.scrollTo(0, 0);
  }
}
