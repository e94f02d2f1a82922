import type { Cart } from '#app/api/carts/types';

/** The cart beside the products shows it while their tutorial runs and the user has put nothing into his. */
export const mockCart = {
  itemsCount: 1,
  itemsQuantity: 4,
  subTotal: 4960,
  extendedPriceTotal: 4960,
  taxTotal: 496,
  emptiesDepositTotal: 400,
  total: 5856,
  items: [
    {
      id: 'demo',
      productId: 'demo',
      sku: 'demo',
      name: 'Brevanto Pilsner',
      brand: 'Brevanto',
      imageUrl: '/assets/static/images/can-lager.svg',
      packageType: 'Case',
      packageName: '24 × 320 ml',
      packageSize: 1,
      quantity: 4,
      listPrice: 1240,
      salePrice: 1240,
      placedPrice: 1240,
      extendedPrice: 4960,
      discountAmount: 0,
      discountTotal: 0,
      emptiesDeposit: 100,
      emptiesDepositTotal: 400,
      isGift: false,
      isInStock: true,
      isUnavailableForCustomers: false,
      validationErrors: [],
      validationWarnings: [],
    },
  ],
} satisfies Partial<Cart>;
