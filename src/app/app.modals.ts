import { Component } from '@angular/core';
import { MODAL_DEFINITIONS, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalHost } from '#app/ui/modals/modal-host/modal-host';
import { accountModals } from './account/modals';
import { authModals } from './auth/modals';
import { cartPagesModals } from './cart-pages/modals';
import { checkoutModals } from './checkout/modals';
import { deviceModals } from './device/modals';
import { distributorModals } from './distributor/modals';
import { homeModals } from './home/modals';
import { layoutModals } from './layout/modals';
import { legalModals } from './legal/modals';
import { offlineModals } from './offline/modals';
import { orderDetailsModals } from './order-details/modals';
import { orderToolsModals } from './order-tools/modals';
import { ordersModals } from './orders/modals';
import { outletAndDepotModals } from './outlet-and-depot/modals';
import { paymentsModals } from './payments/modals';
import { performanceModals } from './performance/modals';
import { productListingModals } from './product-listing/modals';
import { productsModals } from './products/modals';
import { profileModals } from './profile/modals';
import { registrationModals } from './registration/modals';
import { rewardsModals } from './rewards/modals';
import { uiModals } from './ui/modals';

declare module '#app/ui/modals/modal-types' {
  interface ModalScope {
    isComplete: true;
  }
}

/** Every app-wide dialog. Each area lists its own; the code behind an entry loads when it is first opened. */
const modalDefinitions: ModalDefinitions = {
  ...accountModals,
  ...authModals,
  ...cartPagesModals,
  ...checkoutModals,
  ...deviceModals,
  ...distributorModals,
  ...homeModals,
  ...layoutModals,
  ...legalModals,
  ...offlineModals,
  ...orderDetailsModals,
  ...orderToolsModals,
  ...ordersModals,
  ...outletAndDepotModals,
  ...paymentsModals,
  ...performanceModals,
  ...productListingModals,
  ...productsModals,
  ...profileModals,
  ...registrationModals,
  ...rewardsModals,
  ...uiModals,
};

/** The first dialog that opens brings this part, and the list above with it. */
@Component({
  selector: 'app-modals',
  imports: [ModalHost],
  template: `<kav-modal-host />`,
  providers: [{ provide: MODAL_DEFINITIONS, useValue: modalDefinitions }],
})
export class AppModals {}
