import { createSelector } from '@ngrx/store';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { selectCountsPackages, selectSellsOutOfStock } from '#app/core/features/feature-selector';
import { atQuantity } from '#app/core/quantity/line-cost';
import { linesInPackages } from '#app/core/quantity/lines-in-packages';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { getOrderBrands } from '#app/order-history/index';
import { templatesFeature } from './reducer';
import { lineKey, orderableLines, totalsOf } from './template-lines';

const selectTemplatesState = templatesFeature.selectTemplatesState;
const selectTemplatesData = createSelector(selectTemplatesState, (state) => state.data);

export const selectTemplatesStatus = createSelector(
  selectTemplatesState,
  ({ error, fetched }): 'loading' | 'loaded' | 'failed' =>
    fetched ? 'loaded' : error === null ? 'loading' : 'failed',
);

/** The templates with what lists show of them; it follows the settings of the current depot. */
export const selectOrderTemplates = createSelector(
  selectTemplatesData,
  selectStoreSettings,
  selectSellsOutOfStock,
  ({ templates }, settings, sellsOutOfStock) =>
    templates.map((template): OrderTemplate => ({
      ...template,
      status: 'Saved',
      brands: getOrderBrands(template.items),
      displayedTotalAmount: settings?.showSubtotalInOrderList ? template.subTotal : template.total,
      isValid: template.items.some((line) => line.isInStock || sellsOutOfStock),
    })),
);

export const selectTemplateNameExists = (name: string) =>
  createSelector(selectTemplatesData, ({ templates }) =>
    templates.some((template) => template.name === name),
  );

/** The selected template with the quantities that the user has chosen, as the server counts them. */
const selectSelectedTemplate = createSelector(
  selectTemplatesData,
  ({ changedQuantities, selectedTemplate }) =>
    selectedTemplate?.items
      ? {
          ...selectedTemplate,
          items: selectedTemplate.items.map((line) =>
            atQuantity(line, changedQuantities[lineKey(line)] ?? line.quantity),
          ),
        }
      : null,
);

/** The selected template in packages, for screens. Nothing is sent from here, since parts of a package are cut. */
export const selectSelectedTemplateView = createSelector(
  selectSelectedTemplate,
  selectCountsPackages,
  (template, countsPackages) =>
    template && {
      ...template,
      ...totalsOf(template.items),
      items: linesInPackages(template.items, countsPackages),
    },
);

/** What a cart takes of the selected template. */
export const selectOrderableTemplateLines = createSelector(
  selectSelectedTemplate,
  selectSellsOutOfStock,
  (template, sellsOutOfStock) => orderableLines(template?.items ?? [], sellsOutOfStock),
);
