/*
 * Makes the rewards of the loyalty shop, listed by depot id, with names in the language of the
 * place. Each entry goes through reward, which fills in what a RewardProduct needs and lets the
 * entry override it.
 */
import type { RewardProduct } from '#app/api/loyalty/types';
import { localName } from '../catalog/local.ts';
import type { Place } from '../countries/place.ts';
import { picture } from '../seeds.ts';

/**
 * The points serve as both sale and list price. The spread of more must stay last: it is how p-15
 * turns isInStock to false.
 */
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

/** The second depot only sends them where a test lets it. */
export function seedRewards(place: Place): Record<string, RewardProduct[]> {
  const { say } = place;
  // Both depots list this same object, so a change to it shows in both. The 0.5 is passed as a
  // number so that say writes it as the language does; a string would stay as it is.
  const glasses = reward('r-1', say('Beer glasses, set of six'), 120, 'tile-rewards', {
    unitType: say('Set'),
    unitName: say('{} l', 0.5),
    packageName: say('Box'),
    description: `<p>${say('Half-litre glasses with a mark, for the dishwasher.')}</p>`,
  });
  return {
    'ffc-rewards': [
      glasses,
      reward('r-2', say('Brevanto Pilsner, one crate'), 450, 'crate-pilsner', {
        unitType: say('Crate'),
        unitName: say('{} l', 0.5),
        packageName: say('Bottle'),
        packageSize: 20,
        alcoholContent: 4.8,
      }),
      reward('r-3', say('Tap badge for your bar'), 900, 'keg-30'),
      reward('r-4', say('Draught system with two taps'), 12_000, 'keg-30'),
      // The catalogue knows it as well, so that somebody can ask to hear of it.
      reward('p-15', localName('Quillon Stout, keg', place), 700, 'keg-30', { isInStock: false }),
      reward('r-5', say('Phone credit'), 100, 'product-placeholder', { externalProductType: 'Topup' }),
      reward('r-6', say('Cinema voucher'), 200, 'product-placeholder', { externalProductType: 'Voucher' }),
      reward('r-7', say('Petrol voucher'), 250, 'product-placeholder', {
        externalProductType: 'Voucher',
        isRequiredAuthentication: true,
      }),
    ],
    'ffc-2': [glasses, reward('r-8', say('Chalk board'), 300, 'tile-templates')],
  };
}
