/** The first tile of the brands, for all of them. */
export const allBrands = { id: 'all', name: 'catalog.brands-page.all-brands', imageUrl: '' };
