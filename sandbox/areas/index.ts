/*
 * Joins the route lists of the areas into the single array that the sandbox can look requests up
 * in. The areas keep their handlers to themselves and meet only here, so a new area needs both an
 * import and a spread below before its routes are part of the array.
 */
import { accountDocumentRoutes } from './account-documents.ts';
import { accountRoutes } from './account.ts';
import { cartRoutes } from './cart.ts';
import { catalogRoutes } from './catalog.ts';
import { checkoutRoutes } from './checkout.ts';
import { childContactRoutes } from './child-contacts.ts';
import { cmsRoutes } from './cms.ts';
import { deviceRoutes } from './devices.ts';
import { distributorRoutes } from './distributor.ts';
import { distributorCatalogRoutes } from './distributor-catalog.ts';
import { distributorOrderRoutes } from './distributor-orders.ts';
import { distributorReportRoutes } from './distributor-report.ts';
import { faqRoutes } from './faq.ts';
import { feedbackRoutes } from './feedback.ts';
import { fieldSalesRoutes } from './field-sales.ts';
import { fulfillmentCenterRoutes } from './fulfillment-centers.ts';
import { legalAgreementRoutes } from './legal-agreements.ts';
import { loyaltyRoutes } from './loyalty.ts';
import { marketingRoutes } from './marketing.ts';
import { notificationRoutes } from './notifications.ts';
import { orderTemplateRoutes } from './order-templates.ts';
import { orderRoutes } from './orders.ts';
import { outletRoutes } from './outlets.ts';
import { paymentRoutes } from './payments.ts';
import { performanceRoutes } from './performance.ts';
import { priceRoutes } from './prices.ts';
import { registrationRoutes } from './registration.ts';
import { securityRoutes } from './security.ts';
import { settingsRoutes } from './settings.ts';
import { tlpRoutes } from './tlp.ts';
import { tutorialRoutes } from './tutorials.ts';
import { voucherRoutes } from './vouchers.ts';

/**
 * The spreads copy the entries once, when the module loads; a route pushed to an area's own list
 * afterwards does not show up here. The sequence differs from that of the imports in places:
 * childContactRoutes stands before accountRoutes, and orderRoutes before orderTemplateRoutes. Keep
 * these positions when adding an area, unless it is clear that the lookup does not depend on them.
 */
export const apiRoutes = [
  ...accountDocumentRoutes,
  ...childContactRoutes,
  ...accountRoutes,
  ...cartRoutes,
  ...catalogRoutes,
  ...checkoutRoutes,
  ...cmsRoutes,
  ...deviceRoutes,
  ...distributorRoutes,
  ...distributorCatalogRoutes,
  ...distributorOrderRoutes,
  ...distributorReportRoutes,
  ...faqRoutes,
  ...feedbackRoutes,
  ...fieldSalesRoutes,
  ...fulfillmentCenterRoutes,
  ...legalAgreementRoutes,
  ...loyaltyRoutes,
  ...marketingRoutes,
  ...notificationRoutes,
  ...orderRoutes,
  ...orderTemplateRoutes,
  ...outletRoutes,
  ...paymentRoutes,
  ...performanceRoutes,
  ...priceRoutes,
  ...registrationRoutes,
  ...securityRoutes,
  ...settingsRoutes,
  ...tlpRoutes,
  ...tutorialRoutes,
  ...voucherRoutes,
];
