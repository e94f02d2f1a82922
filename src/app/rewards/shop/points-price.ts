import type { RewardProduct } from '#app/api/loyalty/types';

/** What one piece costs. Without a price of its own a product costs what the list says. */
export const pointsPrice = ({ listPrice, salePrice }: RewardProduct): number => salePrice || listPrice || 0;
