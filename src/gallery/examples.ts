import { Type } from '@angular/core';
import { BadgeExample } from '#app/ui/badge/badge.example';
import { EmptyStateExample } from '#app/ui/empty-state/empty-state.example';
import { ModalExample } from '#app/ui/modals/modal/modal.example';
import { ProgressExample } from '#app/ui/progress/progress.example';
import { TableExample } from '#app/ui/table/table.example';
import { TabsExample } from '#app/ui/tabs/tabs.example';
import { TotalsExample } from '#app/ui/totals/totals.example';

/** Each shared control shows its states in a component beside it, `<control>.example.ts`. */
export const examples: Record<string, Type<unknown>> = {
  Badge: BadgeExample,
  'Empty state': EmptyStateExample,
  Modal: ModalExample,
  Progress: ProgressExample,
  Table: TableExample,
  Tabs: TabsExample,
  Totals: TotalsExample,
};
