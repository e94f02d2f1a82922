export { BannerCarousel } from './main/banner-carousel';
export { TileRules } from './tile-rules';
