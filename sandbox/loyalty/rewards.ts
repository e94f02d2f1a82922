import type { RewardProduct } from '#app/api/loyalty/types';
import type { Place } from '../countries/place.ts';
import { picture } from '../seeds.ts';

const reward = (
  id: string,
  name: string,
  points: number,
  image: string,
  more: Partial<RewardProduct> = {},
): RewardProduct => ({
  id,
  sku: '',
  name,
  images: [picture(image)],
  salePrice: points,
  listPrice: points,
  quantity: 0,
  isInStock: true,
  isSubscribed: false,
  ...more,
});

const glasses = reward('r-1', 'Beer glasses, set of six', 120, 'tile-rewards', {
  unitType: 'Set',
  unitName: '0.5 l',
  packageName: 'Box',
  description: 'Half-litre glasses with a mark, for the dishwasher.',
});

const fromBrewer = [
  glasses,
  reward('r-2', 'Brevanto Pilsner, one crate', 450, 'crate-pilsner', {
    unitType: 'Crate',
    unitName: '0.5 l',
    packageName: 'Bottle',
    packageSize: 20,
    alcoholContent: 4.8,
  }),
  reward('r-3', 'Tap badge for your bar', 900, 'keg-30'),
  reward('r-4', 'Draught system with two taps', 12_000, 'keg-30'),
  // The catalogue knows it as well, so that somebody can ask to hear of it.
  reward('p-15', 'Quillon Stout, keg', 700, 'keg-30', { isInStock: false }),
  reward('r-5', 'Phone credit', 100, 'product-placeholder', { externalProductType: 'Topup' }),
  reward('r-6', 'Cinema voucher', 200, 'product-placeholder', { externalProductType: 'Voucher' }),
  reward('r-7', 'Petrol voucher', 250, 'product-placeholder', {
    externalProductType: 'Voucher',
    isRequiredAuthentication: true,
  }),
];

/** The second centre only sends them where a test lets it. */
export function seedRewards({ word }: Place): Record<string, RewardProduct[]> {
  const local = (rewards: RewardProduct[]) =>
    rewards.map((product) => ({
      ...product,
      name: word(product.name),
      description: product.description && `<p>${word(product.description)}</p>`,
    }));
  return {
    'ffc-rewards': local(fromBrewer),
    'ffc-2': local([glasses, reward('r-8', 'Chalk board', 300, 'tile-templates')]),
  };
}
