import type { Category } from '#app/api/catalog/types';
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

export const categoryTree: Category[] = [
  {
    ...leaf('beer', 'Beer', picture('crate-pilsner')),
    childCategories: [
      leaf('bottles', 'Bottles', picture('bottle-pilsner'), 'beer'),
      leaf('cans', 'Cans', picture('can-lager'), 'beer'),
      leaf('kegs', 'Kegs', picture('keg-30'), 'beer'),
    ],
  },
  { ...leaf('lemonades', 'Lemonades', picture('bottle-orange')), title: 'Soft drinks' },
  leaf('water', 'Water', picture('bottle-water')),
];

const isWithin = ({ id, childCategories }: Category, categoryId: string): boolean =>
  id === categoryId || childCategories.some((child) => isWithin(child, categoryId));

const find = (key: string, categories: Category[]): Category | undefined =>
  categories.find(({ id, name, title }) => [id, name, title].includes(key)) ??
  categories.map(({ childCategories }) => find(key, childCategories)).find(Boolean);

/** Whether the category `key`, given by its id, name or title, is the product's own or lies above it. */
export function isInCategory(categoryId: string, key: string): boolean {
  const category = find(key, categoryTree);
  return category !== undefined && isWithin(category, categoryId);
}
