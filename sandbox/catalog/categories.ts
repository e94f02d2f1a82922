/*
 * Seeds the tree of categories and turns the id, name or title of one into the ids that products
 * are filed under. idsWithin finds the category first and then gathers it with everything below,
 * so a product filed under 'kegs' is also found under 'beer'.
 */
import type { Category } from '#app/api/catalog/types';
import type { Place } from '../countries/place.ts';
import { picture } from '../seeds.ts';

const leaf = (id: string, name: string, imageUrl: string, parentId?: string): Category => ({
  id,
  code: id,
  name,
  title: name,
  imageUrl,
  parentId,
  childCategories: [],
});

export const seedCategories = ({ say }: Place): Category[] => [
  {
    ...leaf('beer', say('Beer'), picture('crate-pilsner')),
    childCategories: [
      leaf('bottles', say('Bottles'), picture('bottle-pilsner'), 'beer'),
      leaf('cans', say('Cans'), picture('can-lager'), 'beer'),
      leaf('kegs', say('Kegs'), picture('keg-30'), 'beer'),
    ],
  },
  { ...leaf('lemonades', say('Lemonades'), picture('bottle-orange')), title: say('Soft drinks') },
  leaf('water', say('Water'), picture('bottle-water')),
];

/**
 * The category itself comes first: for 'beer' this gives beer, bottles, cans and kegs.
 */
const idsOf = ({ id, childCategories }: Category): string[] => [id, ...childCategories.flatMap(idsOf)];

/**
 * Looks through its own level before going down, and compares exactly, capitals included.
 */
const find = (key: string, categories: Category[]): Category | undefined =>
  categories.find(({ id, name, title }) => [id, name, title].includes(key)) ??
  categories.map(({ childCategories }) => find(key, childCategories)).find(Boolean);

/** Ids of the category that is asked for by its id, name or title, and of those below it. */
export function idsWithin(key: string, categories: Category[]): string[] {
  const category = find(key, categories);
  // An unknown key gives an empty list, which lets filterProducts find nothing instead of
  // everything.
  return category ? idsOf(category) : [];
}
