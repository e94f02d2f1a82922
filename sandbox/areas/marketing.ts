import { marketingOperations } from '#app/api/marketing/operations';
import type { CarouselBanner, Insight, Promotion } from '#app/api/marketing/types';
import { type ApiRoute, on } from '../routes.ts';
import { hoursFromNow, picture } from '../seeds.ts';

export interface MarketingState {
  carouselBanners: CarouselBanner[];
  promotions: Promotion[];
  insights: Insight[];
}

export const seedMarketing = (): MarketingState => ({
  carouselBanners: [],
  promotions: [
    {
      id: 'promotion-1',
      code: 'ten-plus-one',
      displayName: 'Ten crates, the eleventh is free',
      localizedDescription: 'On every pilsner in half-litre bottles.',
      desktopBannerUrl: picture('tile-promotions'),
      mobileBannerUrl: picture('tile-promotions'),
      textColor: '1d1a17',
      endDate: hoursFromNow(14 * 24),
      showTimer: true,
      showOnStorefront: true,
      products: [],
    },
  ],
  insights: [
    {
      id: 'insight-1',
      code: 'alcohol-free',
      name: 'One guest in five asks for alcohol-free',
      description: 'What to keep in the fridge, and where to put it on the menu.',
      createdDate: hoursFromNow(-50),
      desktopBannerUrl: picture('can-zero'),
      mobileBannerUrl: picture('can-zero'),
      html: '<p>Put it beside the lagers, not at the end of the list.</p>',
    },
  ],
});

export const marketingRoutes: ApiRoute[] = [
  on(marketingOperations.getCarouselBanners, ({ state }) => state.carouselBanners),
  on(marketingOperations.getPromotions, ({ state, query }) =>
    query.get('includeInvisiblePromotions') === 'true'
      ? state.promotions
      : state.promotions.filter((promotion) => promotion.showOnStorefront),
  ),
  on(marketingOperations.getPromotionsHistory, () => []),
  on(marketingOperations.getInsights, ({ state, query }) =>
    state.insights.slice(0, Number(query.get('pageSize') ?? Infinity)),
  ),
  on(marketingOperations.getToken, () => 'partner-token'),
  on(marketingOperations.getOrderSuggestionV2, () => null),
  on(marketingOperations.searchSuggestedInsight, () => ({})),
  on(marketingOperations.searchApplicableCoupons, ({ state: { coupons }, body }) => {
    const start = body.pageNumber * body.pageSize;
    return { coupons: coupons.slice(start, start + body.pageSize), totalCount: coupons.length };
  }),
  on(marketingOperations.getOffInvoicePrograms, () => ({ kavOffInvoicePrograms: [], totalCount: 0 })),
  on(marketingOperations.getOffInvoicePromotions, () => ({ kavOffInvoicePromotions: [], totalCount: 0 })),
];
