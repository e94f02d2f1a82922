/*
 * Maps each type of widget to a function that loads its component on demand, so a page fetches the
 * code of the widgets it asks for. Being a `Record` over the enum, the map does not compile while
 * a type lacks its entry.
 */
import { Type } from '@angular/core';
import { HomePageWidgetType } from '#app/api/cms/types';

/**
 * Shared by two types; the component tells them apart by the type of its widget.
 */
const categories = () => import('./categories-carousel').then((m) => m.CategoriesCarousel);

/** Each component takes its widget as `widgetData`. */
export const customerComponentsMap: Record<HomePageWidgetType, () => Promise<Type<unknown>>> = {
  [HomePageWidgetType.PopularProducts]: () => import('./products-carousel').then((m) => m.ProductsCarousel),
  [HomePageWidgetType.Tiles]: () => import('./main-tiles').then((m) => m.MainTiles),
  [HomePageWidgetType.ProductCategories]: categories,
  [HomePageWidgetType.MultiCategory]: categories,
  [HomePageWidgetType.BrandValues]: () => import('./brand-values').then((m) => m.BrandValues),
  [HomePageWidgetType.InsightAndLatestOrder]: () => import('./latest-insight').then((m) => m.LatestInsight),
};
