export { tutorialsPending } from './tutorials/actions';
export { BasePage } from './base-page/base-page';
export { PageContent, PageSidebar } from './base-page/page-slots';
