/*
 * Seeds the banners, promotions, order suggestion and insights of a sandbox shop and answers the
 * marketing calls from them. seedMarketing needs a catalogue that is already seeded, because it
 * looks products up while it builds its records; the routes then read that state without changing
 * it. Banners and past promotions go out as stored, promotions are filtered by storefront and
 * depot, insights and coupons are cut to size, and the order suggestion is recounted for the shop
 * that asks.
 */
import { marketingOperations } from '#app/api/marketing/operations';
import type {
  CarouselBanner,
  Insight,
  OrderSuggestion,
  Promotion,
  PromotionProduct,
} from '#app/api/marketing/types';
import { couponsOf, shopOf } from '../cart/answer.ts';
import { present } from '../catalog/stock.ts';
import type { Place } from '../countries/place.ts';
import { type ApiRoute, on } from '../routes.ts';
import type { CatalogState } from './catalog.ts';
import { hoursFromNow, picture } from '../seeds.ts';

export interface MarketingState {
  /**
   * Inactive banners stay in the list, as 'banner-4' does. The route sends them along, so whoever
   * shows them has to look at isActive.
   */
  carouselBanners: CarouselBanner[];
  distributorBanners: CarouselBanner[];
  promotions: Promotion[];
  /**
   * Sent whole, without the storefront and depot filter that the current promotions go through.
   */
  pastPromotions: Promotion[];
  orderSuggestion: OrderSuggestion | null;
  insights: Insight[];
}

/**
 * Fills in what the banners share: the title doubles as the name, and one image serves desktop and
 * mobile. The extra fields are spread last, so they win over the defaults; that is how 'banner-4'
 * turns isActive off.
 */
const banner = (
  id: string,
  title: string,
  image: string,
  more: Partial<CarouselBanner> = {},
): CarouselBanner => ({
  id,
  name: title,
  title,
  isActive: true,
  desktopBannerUrl: picture(image),
  mobileBannerUrl: picture(image),
  ...more,
});

/** What one step or set of a promotion asks for. */
const want = ({ products }: CatalogState, productId: string, quantity: number): PromotionProduct => {
  // An id that the catalogue lacks does not fail: sku and name become empty text and
  // conditionProduct stays undefined. A mistyped seed id shows up as a nameless product, not as an
  // error.
  const product = products[productId];
  return {
    productId,
    quantity,
    sku: product?.sku ?? '',
    name: product?.name ?? '',
    conditionProduct: product && present(product),
  };
};

/** A package of the same product for free. */
const withGift = (step: PromotionProduct): PromotionProduct => ({
  ...step,
  packageType: step.conditionProduct?.packageType,
  rewardProductId: step.productId,
  rewardProductName: step.name,
  rewardProduct: step.conditionProduct,
  rewardProductQuantity: step.conditionProduct?.packageSize,
});

/**
 * End dates are counted from the moment of seeding, so an offer set to 14 * 24, or 336 hours, ends
 * two weeks after the state is built, whatever the day is.
 */
export function seedMarketing({ say }: Place, catalog: CatalogState): MarketingState {
  const { products } = catalog;
  // Binds the catalogue, so that a promotion states only product and quantity. With withGift
  // around it the product is its own reward, and the reward quantity is one packageSize: 20 pieces
  // if a package holds 20, however large the wanted quantity is.
  const wanted = (productId: string, quantity: number) => want(catalog, productId, quantity);
  const named = (productId: string) => ({ name: products[productId]?.name ?? '' });
  // In 'mixed-summer' the one product is purely a reward: conditionProduct is reset after the
  // spread of wanted, and what must be bought stands in conditions. The suggestion and the insight
  // leave out ids that the catalogue lacks, because flatMap turns a missing product into an empty
  // list.
  return {
    carouselBanners: [
      banner('banner-1', say('Saltmark Lager, now in cans'), 'can-lager', {
        label: say('New in half litres'),
        buttonTitle: say('See the offer'),
        buttonLink: '/promotions/ten-plus-one',
        showTimer: true,
        endDate: hoursFromNow(50),
      }),
      banner('banner-2', say('Zero sells at lunch'), 'can-zero', {
        buttonTitle: say('Read why'),
        buttonLink: '/trends/alcohol-free',
      }),
      banner('banner-3', say('Brewery tours'), 'keg-30', { buttonLink: 'https://tours.example.test/' }),
      banner('banner-4', 'Last winter', 'bottle-wheat', { isActive: false }),
      banner('banner-5', say('Orders from other brewers too'), 'sign-in-background', {
        heroBannerTitle: say('Orders from other brewers too'),
        buttonTitle: say('How it works'),
        buttonLink: 'https://ovaro.example.test/',
        buttonTwoTitle: say('Get the app'),
        buttonTwoLink: 'https://ovaro.example.test/app',
      }),
    ],
    distributorBanners: [
      banner('distributor-1', say('Set your prices for the summer'), 'bottle-lager', {
        buttonTitle: say('Price management'),
        buttonLink: '/distributor/manage-pricing',
      }),
      banner('distributor-2', 'Last winter', 'bottle-wheat', { isActive: false }),
    ],
    promotions: [
      {
        id: 'promotion-1',
        code: 'ten-plus-one',
        displayName: say('Ten crates, the eleventh is free'),
        localizedDescription: say('On every pilsner in half-litre bottles.'),
        desktopBannerUrl: picture('tile-promotions'),
        mobileBannerUrl: picture('tile-promotions'),
        textColor: '1d1a17',
        endDate: hoursFromNow(14 * 24),
        showTimer: true,
        showOnStorefront: true,
        products: [withGift(wanted('p-2', 200))],
      },
      {
        id: 'promotion-2',
        code: 'terrace-set',
        displayName: say('The terrace set'),
        localizedDescription: say('Two crates of lager, one tray of zero.\nOn the same truck.'),
        desktopBannerUrl: picture('can-zero'),
        mobileBannerUrl: picture('can-zero'),
        endDate: hoursFromNow(30),
        showTimer: true,
        showOnStorefront: true,
        isSet: true,
        productSetLimit: 5,
        products: [wanted('p-1', 48), wanted('p-5', 24)],
      },
      {
        id: 'promotion-3',
        code: 'mixed-summer',
        displayName: say('Mix three crates, get a tray'),
        type: 'ProductGroupComboDeal',
        desktopBannerUrl: picture('crate-pilsner'),
        mobileBannerUrl: picture('crate-pilsner'),
        endDate: hoursFromNow(20 * 24),
        showOnStorefront: true,
        conditions: [
          {
            minQuantity: 2,
            products: ['p-2', 'p-8', 'p-6', 'p-7'].map(named),
          },
          { minQuantity: 1, products: [named('p-20')] },
        ],
        userOutletCondition: {
          startDate: hoursFromNow(-24),
          endDate: hoursFromNow(20 * 24),
          distributors: [{ name: say('North Depot') }, { name: say('South Depot') }],
        },
        products: [
          {
            ...wanted('p-5', 24),
            conditionProduct: undefined,
            rewardProduct: products['p-5'],
            rewardProductId: 'p-5',
            rewardProductName: products['p-5']?.name,
            rewardProductQuantity: 24,
          },
        ],
      },
      {
        id: 'promotion-4',
        code: 'cellar-set',
        displayName: say('The cellar set'),
        // Some texts come with more than they should.
        localizedDescription: `${say('<b>A crate of stout</b> and one of water.')}<script>alert(1)</script><img alt="" src="" onerror="alert(2)">`,
        desktopBannerUrl: picture('bottle-stout'),
        mobileBannerUrl: picture('bottle-stout'),
        endDate: hoursFromNow(5 * 24),
        showOnStorefront: true,
        isSet: true,
        allocations: 12_000,
        consumedAllocations: 2,
        products: [wanted('p-4', 20), wanted('p-7', 24)],
      },
    ],
    pastPromotions: [
      {
        id: 'promotion-0',
        code: 'last-winter',
        displayName: say('Last winter’s stout weeks'),
        localizedDescription: say('Four crates of stout, and the glasses came with them.'),
        desktopBannerUrl: picture('bottle-stout'),
        mobileBannerUrl: picture('bottle-stout'),
        endDate: hoursFromNow(-300 * 24),
        allocations: 10,
        consumedAllocations: 4,
        products: [wanted('p-2', 80)],
      },
    ],
    // In packages; the answer counts as carts do.
    orderSuggestion: {
      id: 'week-1',
      title: say('Ready for the weekend?'),
      subTitle: say('Bars like yours order this on a Wednesday.'),
      description: say('Change what you like, and add it all at once.'),
      fulfillmentCenterId: 'ffc-1',
      products: ['p-2', 'p-5']
        .flatMap((id) => products[id] ?? [])
        .map((product) => ({ ...present(product), quantity: 1 })),
    },
    insights: [
      {
        id: 'insight-1',
        code: 'alcohol-free',
        name: say('One guest in five asks for alcohol-free'),
        description: say('What to keep in the fridge, and where to put it on the menu.'),
        createdDate: hoursFromNow(-50),
        desktopBannerUrl: picture('can-zero'),
        mobileBannerUrl: picture('can-zero'),
        html: `<p>${say('Put it beside the lagers, not at the end of the list.')}</p>
        <p><a class="blob-url" href="#" title="${say('Price list')}" value="https://docs.example.test/prices.html?">${say('Price list')}</a>
        <a class="blob-url" href="#" title="${say('Elsewhere')}" value="https://elsewhere.test/?">${say('Elsewhere')}</a></p>`,
        products: ['p-5', 'p-16'].flatMap((id) => products[id] ?? []).map(present),
      },
    ],
  };
}

/** Promotions that run at one depot only, by their id. */
const onlyAt: Record<string, string> = { 'promotion-4': 'ffc-2' };

/**
 * In getPromotions a promotion without an entry in onlyAt has the asked depot compared with
 * itself, so it passes whatever is asked. 'promotion-4' has 'ffc-2' there: it drops out for
 * 'ffc-1' and also when no depot is given. Promotions kept off the storefront come along only if
 * includeInvisiblePromotions is exactly 'true'. Without a pageSize the insights are sliced up to
 * Infinity, which is the full list.
 */
export const marketingRoutes: ApiRoute[] = [
  on(marketingOperations.getCarouselBanners, ({ state }) => state.carouselBanners),
  on(marketingOperations.getPromotions, ({ state, query }) =>
    state.promotions.filter(
      ({ id, showOnStorefront }) =>
        (showOnStorefront || query.get('includeInvisiblePromotions') === 'true') &&
        (onlyAt[id] ?? query.get('fulfillmentCenterId')) === query.get('fulfillmentCenterId'),
    ),
  ),
  on(marketingOperations.getPromotionsHistory, ({ state }) => state.pastPromotions),
  on(marketingOperations.getInsights, ({ state, query }) =>
    state.insights.slice(0, Number(query.get('pageSize') ?? Infinity)),
  ),
  on(marketingOperations.getToken, () => 'partner-token'),
  on(marketingOperations.getOrderSuggestionV2, (request) => {
    const { orderSuggestion } = request.state;
    const { countsPackages } = shopOf(request);
    // One package of 20 pieces goes out as 1 where the shop counts packages and as 20 where it
    // does not; a missing packageSize counts as 1. The lines are copies, so the stored quantities
    // stay in packages and a second request does not multiply them again.
    const products = orderSuggestion?.products.map((product) => ({
      ...product,
      quantity: product.quantity * (countsPackages ? 1 : (product.packageSize ?? 1)),
    }));
    // Without a suggestion the answer is null. The empty fallback list only satisfies the types,
    // since products is undefined just when there is no suggestion.
    return orderSuggestion && { ...orderSuggestion, products: products ?? [] };
  }),
  on(marketingOperations.searchSuggestedInsight, () => ({})),
  on(marketingOperations.searchApplicableCoupons, (request) => {
    const { pageNumber, pageSize } = request.body;
    const coupons = couponsOf(request);
    // Pages count from zero: page 1 of size 10 starts at index 10 and ends at 19. A page past the
    // end is empty, while totalCount still gives the number of all coupons.
    const start = pageNumber * pageSize;
    return { coupons: coupons.slice(start, start + pageSize), totalCount: coupons.length };
  }),
];
