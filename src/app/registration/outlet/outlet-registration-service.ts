/*
 * Selects fields and server calls by the type of the signed-in user. The field list is computed
 * from the user type, the settings and the country, so it changes with a sign-in or new settings.
 * A filled-in outlet then goes to the call for the same kind of user. The simplified registration
 * runs beside this in two steps, a request and its confirmation, and does not depend on the user.
 */
import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable } from 'rxjs';
import { KavApiOutletRegistrationService } from '#app/api/registration/client';
import type {
  OutletRegistrationResult,
  RegistrationForm,
  SimplifiedOutletConfirmation,
  SimplifiedOutletRequest,
  SimplifiedOutletResult,
} from '#app/api/registration/types';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { chosenFields } from '../chosen-fields';
import { OutletField, outletFieldsOf } from '../outlet-fields';

/** Who registers an outlet decides what is asked, and which part of the server takes the answers. */
@Service()
export class OutletRegistrationService {
  private readonly kavApiOutletRegistrationService = inject(KavApiOutletRegistrationService);
  private readonly store = inject(Store);
  private readonly settings = this.store.selectSignal(selectSettingsData);
  private readonly userType = this.store.selectSignal(selectUserType);
  /**
   * Worked out once, when the service is created: unlike the user type and the settings, the
   * country is not followed afterwards.
   */
  private readonly countryFields = outletFieldsOf(inject(ConfigurationService).getCurrentConfiguration());

  /** In the country's order. */
  readonly outletRegistrationFields = computed((): OutletField[] => {
    // Read inside the computed, so the signals behind the choice of the list are tracked too.
    const list = this.listName();
    // The same name picks the country's fields and the server's selection among them. Settings
    // without that list count as an empty selection.
    return chosenFields(this.countryFields[list], this.settings().outletRegistrationFields[list] ?? []);
  });

  sendOutletRegistrationRequest(outlet: RegistrationForm): Observable<OutletRegistrationResult> {
    const api = this.kavApiOutletRegistrationService;
    // Read at the moment of sending, not when the form was shown.
    const userType = this.userType();
    // Without a user type the outlet goes out as an anonymous request. A sales representative has
    // a call of his own, and every other type shares the one for group accounts.
    if (!userType) return api.createAnonymousUserRequest(outlet);
    return userType === UserType.SalesRepresentative
      ? api.createSalesRepresentativeRequest(outlet)
      : api.createGroupAccountRequest(outlet);
  }

  sendSimplifiedRegistrationRequest(request: SimplifiedOutletRequest): Observable<SimplifiedOutletResult> {
    return this.kavApiOutletRegistrationService.createSimplifiedRegistrationRequest(request);
  }

  confirmSimplifiedRegistrationRequest(
    confirmation: SimplifiedOutletConfirmation,
  ): Observable<OutletRegistrationResult> {
    return this.kavApiOutletRegistrationService.confirmSimplifiedRegistrationRequest(confirmation);
  }

  /**
   * Branches like the sending above, and the two must stay in step, or the answers to one list
   * would go to the call for another. The settings matter only where there is no user type: they
   * decide between the list for customers and the anonymous one.
   */
  private listName() {
    const userType = this.userType();
    if (userType === UserType.SalesRepresentative) return 'salesRepresentativeFields';
    if (userType) return 'groupAccountFields';
    return this.settings().isCustomerSelfRegistrationEnabled
      ? 'customerSelfRegistration'
      : 'anonymousUserFields';
  }
}
