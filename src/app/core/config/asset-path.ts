/**
 * Gives root-relative folders without a closing slash, which callers add themselves.
 */
export const AssetPath = {
  ASSETS: '/assets',
  IMAGES: '/assets/static/images',
  SVG: '/assets/static/svg',
} as const;
