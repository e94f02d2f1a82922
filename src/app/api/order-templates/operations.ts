/*
 * Declares how order templates are read, changed and put into the cart, and how proposed orders
 * are read. Entries that list the template path under `outdates` make the background worker forget
 * its kept list, so that a later plain read does not bring back the state before the change.
 */
import { del, get, post, put } from '#app/api/operation';
import type { Cart, CartLineUpdate } from '#app/api/carts/types';
import type { OrderTemplate } from './types';

/** Of the list that the background worker keeps for a while. */
export const orderTemplatesPath = '/storefrontapi/kav/order-templates';
const outdates = [orderTemplatesPath];
const template = `${orderTemplatesPath}/{templateId}`;
const item = `${template}/items/{itemId}`;

/**
 * Both list reads share one address, and only the `Now` one is live. `deleteOrderTemplate` takes
 * the bare id because its path holds the single parameter; a rename has two, `templateId` in the
 * path and `name` in the query, and so takes a record.
 */
export const orderTemplateOperations = {
  getOrderTemplates: get<OrderTemplate[]>(orderTemplatesPath),
  getOrderTemplatesNow: get<OrderTemplate[]>(orderTemplatesPath, { isLive: true }),
  deleteOrderTemplate: del<unknown, string>(template, { outdates }),
  renameOrderTemplate: put<unknown, { templateId: string; name?: string }>(`${template}/name`, {
    query: ['name'],
    outdates,
  }),
  updateLineItems: put<OrderTemplate, { templateId: string; body: CartLineUpdate[] }>(`${template}/items`, {
    body: true,
    outdates,
  }),
  changeLineItemQuantity: put<OrderTemplate, { templateId: string; itemId: string; quantity: number }>(
    `${item}/quantity/{quantity}`,
    { outdates },
  ),
  removeLineItem: del<OrderTemplate, { templateId: string; itemId: string }>(item, { outdates }),
  recalculateTemplate: post<OrderTemplate, { templateId: string; body: CartLineUpdate[] }>(
    `${template}/recalculate`,
    { body: true },
  ),
  addItemsToCart: post<Cart, string>(`${template}/cart`),
  replaceItemsInCart: put<Cart, string>(`${template}/cart`),
};

/** Orders that the server proposes, usually one a week. Their quantities count packages, also where carts do not. */
export const orderSuggestionOperations = {
  getOrderSuggestions: get<OrderTemplate[]>('/storefrontapi/kav/order-suggestions'),
};
