import { NavigationItem } from '#app/core/navigation/navigation-service';

const item = (name: string, link: string, icon = ''): NavigationItem => ({ name, link, icon });
const hidden = (name: string, link: string): NavigationItem => ({ ...item(name, link), hiddenInMenu: true });
const online = (name: string, link: string, icon: string): NavigationItem => ({
  ...item(name, link, icon),
  offlineDisabled: true,
});

const newOrder = item('new-order', '/brands', 'new-order-icon');
const previousOrders = item('previous-orders', '/orders', 'orders');
const groupOrders = item('group-orders', '/group-account-orders', 'group-account');
const orderSummary = item('order-summary', '/order-summary', 'order-summary');
const promotions = item('promotions', '/promotions', 'promotions');
const promotionTracking = online(
  'promotion-tracking',
  '/performance/promotion-tracking',
  'promotion-tracking',
);
const rewards = online('rewards', '/rewards', 'rewards');
const orderTemplates = online('order-templates', '/order-templates', 'saved');
const performance = online('performance', '/performance', 'performance');
const trends = item('trends', '/trends', 'news');
const accountView = item('account-view', '/account-view', 'account-view');
const billingDocument = item('billing-document', '/billing-document', 'billing-document');
const orderSuggestions = item('order-suggestions', '/order-suggestions', 'saved');
const contactUs = online('contact-us', '/feedback', 'email');

const orders = [newOrder, previousOrders, groupOrders];
const tools = [rewards, orderTemplates, performance, trends];

export const customerItems = [...orders, orderSummary, promotions, ...tools, contactUs];
export const customCustomerItems = [...orders, orderSummary, ...tools, accountView, contactUs];

/** Countries whose customers have a navigation of their own. */
export const customerItemsByCountry: Partial<Record<string, readonly NavigationItem[]>> = {
  QEL: [...orders, ...tools, orderSuggestions, contactUs],
  VN: [...orders, orderSummary, promotions, promotionTracking, ...tools, contactUs],
  IT: [newOrder, previousOrders, orderTemplates, billingDocument, trends, performance, contactUs],
};

const distributorHome = item('distributor-home', '/distributor', 'new-order-icon');
const newOrders = item('new-orders', '/distributor/new-orders', 'basket');
const confirmedOrders = item('confirmed-orders', '/distributor/confirmed-orders', 'confirmed-orders');
const catalog = item('my-catalog', '/distributor/catalog', 'orders');
const pricing = hidden('manage-pricing', '/distributor/manage-pricing');

export const distributorItems = [
  distributorHome,
  hidden('pending-orders', '/distributor/pending-orders'),
  hidden('dispatched-orders', '/distributor/dispatched-orders'),
  hidden('completed-orders', '/distributor/completed-orders'),
  newOrders,
  confirmedOrders,
  catalog,
  pricing,
];
export const distributorItemsWithPerformance = [
  distributorHome,
  newOrders,
  confirmedOrders,
  catalog,
  pricing,
  item('performance-report', '/distributor/performance-report', 'performance'),
];
export const opcoDistributorItems = [distributorHome, newOrders, confirmedOrders];
export const vanSalesItems = [item('confirmed-orders', '/vsm', 'confirmed-orders')];
