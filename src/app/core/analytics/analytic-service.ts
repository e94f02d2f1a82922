/*
 * Translates user actions into records for the data layer inherited from ShopAnalytics. The public
 * methods choose the event name and the texts; the private helpers at the end choose the key under
 * which the entry goes, and whether the layer is told to `set` or to `replace`. Each way to the
 * layer first asks `isOn`, so callers needn't check for it. The recommender keys are apart from
 * this: they are kept whether the layer is on or not.
 */
import { Service } from '@angular/core';
import { AbstractControl, FormGroup } from '@angular/forms';
import type { PromotionProduct } from '#app/api/marketing/types';
import { eventEntry } from './data-layer';
import { recommenderKeys } from './recommender-keys';
import { ShopAnalytics } from './shop-analytics';

/**
 * Some attributes carry their choice in `filter`, others in `value`, so readers have to know which
 * one a name uses.
 */
type FilterAttributes = readonly { name: string; filter?: unknown; value?: unknown }[];

const interactions = 'page interactions';
const errors = 'error message';

/** Reports what people do to the tag manager, while the country has it. Nothing here changes what they get. */
@Service()
export class AnalyticService extends ShopAnalytics {
  /**
   * Sends no user data, unlike the page report of AnalyticRouteService.
   */
  pageDataEvent(pageType: string, primaryCategory: string): void {
    if (this.layer.isOn) this.layer.replacePage(pageType, primaryCategory);
  }

  sendClickEventInfo(event: string): void {
    // The trailing names are the keys that this event makes outdated, as in `setRecord`.
    if (this.layer.isOn) this.layer.set(event, { events: { event } }, 'ecommerce', 'page');
  }

  sendLastOrderedDistributorSelectedInfo(): void {
    this.sendInteraction('last_ordered_from_distributor', 'selected last ordered from distributor');
  }

  sendMassOrderSelectFileClickEventInfo(): void {
    this.sendInteraction('mass_upload_select_file', 'mass upload select file');
  }

  sendMassOrderReplaceFileClickEventInfo(): void {
    this.sendInteraction('mass_upload_replace_file', 'mass upload replace file');
  }

  sendMassOrderDownloadTemplateSheetClickEventInfo(): void {
    this.sendInteraction('mass_upload_download_template_sheet', 'mass upload download template sheet');
  }

  sendMassOrderDownloadErrorLogClickEventInfo(): void {
    this.sendInteraction('mass_upload_download_error_log', 'mass upload download error log');
  }

  sendMassOrderAddMoreProductsClickEventInfo(): void {
    this.sendInteraction('mass_upload_add_more_products', 'mass upload add more products');
  }

  sendMassOrderClickEventInfo(label: string): void {
    this.sendInteraction('mass_upload_order', 'mass upload order', label);
  }

  sendMassOrderErrorMessageClickEventInfo(label: string): void {
    this.setRecord('events', 'error_message', eventEntry(errors, 'mass order upload page', label));
  }

  /**
   * Takes the label first and the action second, the reverse of `eventEntry`. Both are strings, so
   * the compiler wouldn't notice a swap.
   */
  sendFormValidationsErrorInfo(label: string, action: string): void {
    const entry = eventEntry(errors, action, label);
    this.setRecord('errormessage', 'error_message', entry, 'forminformation');
  }

  /** Reports a form that was sent, with what its fields object to. */
  sendFormSubmitInfo(form: FormGroup, formName: string): void {
    if (!this.layer.isOn) return;
    // One message for each failed rule: a control `email` that fails `required` and `minlength`
    // gives two, a valid one none. Only the names of controls and rules go out, never the typed
    // values. A nested group counts with its own errors, not with those of its fields.
    const messages = Object.entries(form.controls).flatMap(([name, control]: [string, AbstractControl]) =>
      Object.keys(control.errors ?? {}).map((key) => `Key control: ${name}, keyError: ${key}`),
    );
    // A form without errors gets no `formError` key, so its absence marks a form that had nothing
    // to object to.
    const formError = messages.length ? { formError: { error_id: '', error_message: messages } } : {};
    const forminformation = { form_name: formName, ...formError };
    this.layer.set('eeFormSubmit', { forminformation }, 'errormessage');
  }

  /**
   * Shares its event name with `sendFormSubmitInfo`, but replaces the record and has an event
   * entry in place of the form's data.
   */
  sendFormSelfActivation(label: string): void {
    this.replaceWith('eeFormSubmit', eventEntry('form submit', 'successful', label));
  }

  /**
   * A purchase reported right after this is not counted; the next page report lifts that.
   */
  sendPOPPaymentErrorEventInfo(label: string): void {
    this.replaceWith('error_message', eventEntry(errors, 'payment failed', label));
  }

  ifSelectedAnotherPaymentEventInfo(): void {
    const event = 'click_error_select_other_payment_method';
    this.replaceWith(event, eventEntry(interactions, 'click error select other payment method', null));
  }

  /**
   * Without an entry the record holds nothing but the event name.
   */
  selectingActiveBannerSeeDetails(): void {
    this.replaceWith('click_order_notification_details');
  }

  closingActiveBannerSeeDetails(): void {
    this.replaceWith('click_order_notification_close');
  }

  /**
   * The name of the condition product is the first text of the entry, and stays empty where the
   * promotion has none.
   */
  selectingUpdateMorePromo(product: PromotionProduct, label: string): void {
    const name = product.conditionProduct?.name ?? '';
    this.replaceWith('notification_popup_promo', eventEntry(name, 'click', label));
  }

  /**
   * Has the same event name as `selectingUpdateMorePromo`, so only the entry tells the two clicks
   * apart.
   */
  selectingClosePromo(label: string): void {
    this.replaceWith('notification_popup_promo', eventEntry('ecommerce', 'click', label));
  }

  sendFastModalAnalyticData(label: string): void {
    this.setEcommerce('fast-order', eventEntry(interactions, 'pop-up shown', label));
  }

  sendWarningMessage(label: string): void {
    this.setEcommerce('warning_message_modal', eventEntry('warning message', 'modal pops up', label));
  }

  gpsTracking(label: string): void {
    this.setEcommerce('track_order', eventEntry(interactions, 'track order', label));
  }

  /**
   * The one ecommerce event here that repeats its name inside the record, through `more`.
   */
  heroBannerButtonClick(label: string): void {
    const event = 'migration_banner_cta_click';
    this.setEcommerce(event, eventEntry('hero-banner', 'migration banner cta click', label), { event });
  }

  /**
   * The flag changes only the texts; the event name is the same for the modal and the quick
   * filters.
   */
  sendFilterInteractionEventInfo(fromModal: boolean, attributes: FilterAttributes): void {
    const entry = fromModal
      ? eventEntry('more filter interaction', 'filter applied', 'filter modal')
      : eventEntry('filter interaction', 'filter applied', 'quick filter');
    this.sendFilter('filter-interaction', entry, attributes);
  }

  sendFilterInteractionResetEventInfo(attributes: FilterAttributes): void {
    const entry = eventEntry('filter interaction', 'filter reset', 'filter modal');
    this.sendFilter('filter_interaction_reset', entry, attributes);
  }

  sendFilterInteractionClickEventInfo(attributes: FilterAttributes): void {
    const entry = eventEntry('filter interaction', 'filter clicked', 'filter modal');
    this.sendFilter('filter_interaction_click', entry, attributes);
  }

  /** The filters of the order list; an empty order number says nothing. */
  sendFilterOrders([{ filterAttributes }]: readonly [{ filterAttributes: FilterAttributes }]): void {
    if (!this.layer.isOn) return;
    // Gives undefined for a filter that isn't in the list, hence the optional reads below.
    const read = (name: string) => filterAttributes.find((attribute) => attribute.name === name);
    const number = read('ordernumber')?.filter;
    const type = read('ordertype');
    // Number and type are left out when missing, while status and date keep their entries even
    // with an undefined value. The type is read from `filter` but sent as `value`: a filter of
    // ['A', 'B'] goes out as value 'A'.
    const attributes = [
      ...(number ? [{ name: 'ordernumber', filter: number }] : []),
      { name: 'orderstatus', value: firstOf(read('orderstatus')?.value) },
      ...(type ? [{ name: 'ordertype', value: firstOf(type.filter) }] : []),
      { name: 'date', value: read('date')?.value },
    ];
    const events = eventEntry('filter interaction orders', 'filter applied orders');
    this.layer.set('eecFilterView', { filterInteractionOrders: { events, filterAttributes: attributes } });
  }

  /**
   * These four methods work on the module's shared `recommenderKeys`, the same object from which
   * AnalyticsProducts takes the key of an ordered product.
   */
  getRecommenderKey(sku: string): string | undefined {
    return recommenderKeys.get(sku);
  }

  setRecommenderKey(sku: string, key: string): void {
    recommenderKeys.set(sku, key);
  }

  clearRecommenderKey(sku: string): void {
    recommenderKeys.clear(sku);
  }

  clearAllRecommenderKey(): void {
    recommenderKeys.clearAll();
  }

  private sendInteraction(event: string, action: string, label?: string): void {
    this.setRecord('events', event, eventEntry(interactions, action, label));
  }

  /**
   * The event name goes beside the entry, under `key`. For 'mass_upload_order' the record is {
   * events: { events: entry, event: 'mass_upload_order' } }. Names after that are handed to the
   * layer as outdated.
   */
  private setRecord(key: string, event: string, events: object, ...outdated: string[]): void {
    if (this.layer.isOn) this.layer.set(event, { [key]: { events, event } }, ...outdated);
  }

  /**
   * `more` is spread last, so a key `events` in it would displace the entry.
   */
  private setEcommerce(event: string, events: object, more: object = {}): void {
    if (this.layer.isOn) this.layer.set(event, { ecommerce: { events, ...more } });
  }

  /**
   * Here the entry and the event name stand at the top of the record, not under a key of their
   * own.
   */
  private replaceWith(event: string, events?: object): void {
    if (this.layer.isOn) this.layer.replace(event, events ? { event, events } : { event });
  }

  private sendFilter(event: string, events: object, filterAttributes: FilterAttributes): void {
    if (this.layer.isOn) this.layer.set(event, { filterinteraction: { events, filterAttributes } });
  }
}

/**
 * An empty list gives undefined, and a value that is no list passes unchanged. As a constant it
 * exists only once the module has run, which is early enough for calls from methods.
 */
const firstOf = (value: unknown): unknown => (Array.isArray(value) ? (value as unknown[])[0] : value);
