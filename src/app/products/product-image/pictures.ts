import type { ProductRecord } from '#app/api/catalog/types';

/** At most three; a product without any shows the placeholder. */
export const picturesOf = ({ images }: ProductRecord): string[] =>
  (images?.length ? images : ['']).slice(0, 3);
