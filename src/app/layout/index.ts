export { LegalAcceptance } from './acceptance/legal-acceptance';
export { SignOut } from './account-menu/sign-out';
export { tutorialsPending } from './tutorials/actions';
export { BasePage } from './base-page/base-page';
export { CatalogView } from './base-page/catalog-view';
export { selectCanRegisterOutlets } from './header/outlet-registration';
export { Footer } from './footer/footer';
export { PageContent, PageSidebar } from './base-page/page-slots';
