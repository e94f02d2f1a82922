import { Observable } from 'rxjs';

export interface NavigationItem {
  /** Also the name of its text, in the group of the navigation. */
  name: string;
  link: string;
  icon: string;
  /** Not in the bar, yet a page that the user may open. */
  hiddenInMenu?: boolean;
  /** Without it, a click asks to go online. */
  needsNetwork?: boolean;
}

/** Tells which pages the signed-in user's navigation offers; provided by the layout. */
export abstract class NavigationService {
  abstract getNavigationItems(): Observable<readonly NavigationItem[]>;
}
