import { del, get, post, put } from '#app/api/operation';
import type { Cart, CartLineUpdate } from '#app/api/carts/types';
import type { OrderTemplate } from './types';

const templates = '/storefrontapi/kav/order-templates';
const template = `${templates}/{templateId}`;
const item = `${template}/items/{itemId}`;

export const orderTemplateOperations = {
  getOrderTemplates: get<OrderTemplate[]>(templates),
  deleteOrderTemplate: del<unknown, string>(template),
  renameOrderTemplate: put<unknown, { templateId: string; name?: string }>(`${template}/name`, {
    query: ['name'],
  }),
  updateLineItems: put<OrderTemplate, { templateId: string; body: CartLineUpdate[] }>(`${template}/items`, {
    body: true,
  }),
  changeLineItemQuantity: put<OrderTemplate, { templateId: string; itemId: string; quantity: number }>(
    `${item}/quantity/{quantity}`,
  ),
  removeLineItem: del<OrderTemplate, { templateId: string; itemId: string }>(item),
  recalculateTemplate: post<OrderTemplate, { templateId: string; body: CartLineUpdate[] }>(
    `${template}/recalculate`,
    { body: true },
  ),
  addItemsToCart: post<Cart, string>(`${template}/cart`),
  replaceItemsInCart: put<Cart, string>(`${template}/cart`),
};
