/** Where a product was put into the cart, as the analytics name the places. */
export const ItemListLocation = {
  CATALOG_PAGE: 'catalog page',
  BRAND_PAGE: 'brand page',
  PRODUCT_DETAIL_PAGE: 'product detail',
  RELATED_PRODUCTS: 'related products',
  PROMOTIONS_LATEST: 'latest promotions',
  PROMOTIONS_LIST: 'promotions list',
  CHECKOUT_PAGE: 'checkout page',
  CART_SIDEBAR: 'sidebar cart',
  ORDER_TEMPLATES_ADD_TO_CART: 'order templates add to cart',
  POPULAR_PRODUCTS_PAGE: 'popular products page',
  CART: 'cart',
  DATA_SOURCE_WEB: 'web',
  DATA_SOURCE_APP: 'app',
} as const;

/** A location that stays as it was. */
export const noUpdate = 'noUpdate';
