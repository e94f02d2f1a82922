export * from './main/banner-carousel';
export * from './tile-rules';
