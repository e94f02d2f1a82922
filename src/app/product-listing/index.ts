export * from './search-box/search-box';
