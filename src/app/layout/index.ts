export { tutorialsPending } from './tutorials/actions';
export { BasePage } from './base-page/base-page';
export { CatalogView } from './base-page/catalog-view';
export { PageContent, PageSidebar } from './base-page/page-slots';
