import { Type } from '@angular/core';
import { CatalogProductExample } from '#app/distributor/catalog/catalog-product.example';
import { ProductListExample } from '#app/products/product-list/product-list.example';
import { QuantityInputExample } from '#app/products/quantity-input/quantity-input.example';
import { AccordionExample } from '#app/ui/accordion/accordion.example';
import { AlertExample } from '#app/ui/alert/alert.example';
import { BackButtonExample } from '#app/ui/back-button/back-button.example';
import { BadgeExample } from '#app/ui/badge/badge.example';
import { ButtonExample } from '#app/ui/button/button.example';
import { CalendarExample } from '#app/ui/calendar/calendar.example';
import { CarouselExample } from '#app/ui/carousel/carousel.example';
import { CodeStepExample } from '#app/ui/code-boxes/code-step.example';
import { ContextPickerExample } from '#app/ui/context-picker/context-picker.example';
import { EmptyStateExample } from '#app/ui/empty-state/empty-state.example';
import { FactListExample } from '#app/ui/fact-list/fact-list.example';
import { FiltersExample } from '#app/ui/filters/filters.example';
import { FormsExample } from '#app/ui/forms/forms.example';
import { LongListExample } from '#app/ui/long-list/long-list.example';
import { MarkedTextExample } from '#app/ui/marked-text/marked-text.example';
import { ModalFootExample } from '#app/ui/modals/foot/modal-foot.example';
import { ModalExample } from '#app/ui/modals/modal/modal.example';
import { PagedListExample } from '#app/ui/paged-list/paged-list.example';
import { ProgressExample } from '#app/ui/progress/progress.example';
import { ScrollStripExample } from '#app/ui/scroll-strip/scroll-strip.example';
import { StatusPageExample } from '#app/ui/status-page/status-page.example';
import { TableExample } from '#app/ui/table/table.example';
import { TabsExample } from '#app/ui/tabs/tabs.example';
import { TotalsExample } from '#app/ui/totals/totals.example';

/** Each shared control shows its states in a component beside it, `<control>.example.ts`. */
export const examples: Record<string, Type<unknown>> = {
  Accordion: AccordionExample,
  'Back button': BackButtonExample,
  Badge: BadgeExample,
  Button: ButtonExample,
  Calendar: CalendarExample,
  Carousel: CarouselExample,
  'Code of a message': CodeStepExample,
  'Context picker': ContextPickerExample,
  "Distributor's catalogue": CatalogProductExample,
  'Empty state': EmptyStateExample,
  'Fact list': FactListExample,
  Filters: FiltersExample,
  'Form fields': FormsExample,
  'Long list': LongListExample,
  'Marked text': MarkedTextExample,
  Messages: AlertExample,
  Modal: ModalExample,
  'Modal foot': ModalFootExample,
  'Paged list': PagedListExample,
  Products: ProductListExample,
  Progress: ProgressExample,
  'Quantity and price': QuantityInputExample,
  'Scroll strip': ScrollStripExample,
  'Status page': StatusPageExample,
  Table: TableExample,
  Tabs: TabsExample,
  Totals: TotalsExample,
};
