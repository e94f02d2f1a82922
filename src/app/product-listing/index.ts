export { SearchBox } from './search-box/search-box';
