import { createSelector } from '@ngrx/store';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { selectCountsPackages, selectDistributorsControlSettings } from '#app/core/features/feature-selector';
import { linesInPackages } from '#app/core/quantity/lines-in-packages';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { getOrderBrands } from '#app/order-history/index';
import { templatesFeature } from './reducer';

const selectTemplatesState = templatesFeature.selectTemplatesState;
const selectTemplatesData = createSelector(selectTemplatesState, (state) => state.data);

export const selectTemplatesFetched = createSelector(selectTemplatesState, (state) => state.fetched);

/** Whether customers may order what is out of stock. */
const selectShowsOutOfStock = createSelector(
  selectDistributorsControlSettings,
  selectStoreSettings,
  (isControlled, settings) => isControlled && Boolean(settings?.displayOutOfStockProductsInCustomersCatalog),
);

/** The templates with what lists show of them; it follows the settings of the current centre. */
export const selectOrderTemplates = createSelector(
  selectTemplatesData,
  selectStoreSettings,
  selectShowsOutOfStock,
  ({ templates }, settings, showsOutOfStock) =>
    templates.map((template): OrderTemplate => ({
      ...template,
      status: 'Saved',
      brands: getOrderBrands(template.items),
      displayedTotalAmount: settings?.showSubtotalInOrderList ? template.subTotal : template.total,
      isValid: template.items.some((line) => line.isInStock || showsOutOfStock),
    })),
);

export const selectTemplateNameExists = (name: string) =>
  createSelector(selectTemplatesData, ({ templates }) =>
    templates.some((template) => template.name === name),
  );

/** The selected template counted in packages. Changes go to the selection itself, which keeps the server's units. */
export const selectSelectedTemplateView = createSelector(
  selectTemplatesData,
  selectCountsPackages,
  ({ selectedTemplate }, countsPackages) =>
    selectedTemplate?.items
      ? {
          ...selectedTemplate,
          discountTotal: selectedTemplate.items.reduce((sum, line) => sum + line.discountTotal, 0),
          items: linesInPackages(selectedTemplate.items, countsPackages),
        }
      : null,
);
