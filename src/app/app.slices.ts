import { routerReducer, RouterReducerState } from '@ngrx/router-store';
import { Action, ActionReducer, ActionReducerMap } from '@ngrx/store';
import { cartReducer } from '#app/cart/store/reducer';
import { CartState } from '#app/cart/store/state';
import { productsReducer } from '#app/catalog/products/reducer';
import { ProductsState } from '#app/catalog/products/state';
import { catalogReducer } from '#app/catalog/store/reducer';
import { CatalogState } from '#app/catalog/store/state';
import { AuthActionType } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { AuthState } from '#app/core/auth-state/state';
import { CmsImagesState, cmsImagesReducer } from '#app/core/cms-images/cms-images';
import { nativeAppReducer, NativeMobileAppState } from '#app/core/device/native-app-state';
import { serverErrorReducer } from '#app/core/server-error/reducer';
import { ServerErrorState } from '#app/core/server-error/state';
import { settingsReducer } from '#app/core/settings/reducer';
import { SettingsState } from '#app/core/settings/state';
import { notificationsReducer } from '#app/device/notifications/reducer';
import { NotificationsState } from '#app/device/notifications/state';
import { carouselsReducer } from '#app/home/carousels/reducer';
import { CarouselsState } from '#app/home/carousels/state';
import { insightsReducer } from '#app/home/insights/reducer';
import { InsightsState } from '#app/home/insights/state';
import { promotionsReducer } from '#app/home/promotions/reducer';
import { PromotionsState } from '#app/home/promotions/state';
import { widgetsReducer } from '#app/home/widgets/reducer';
import { WidgetsState } from '#app/home/widgets/state';
import { tutorialsReducer } from '#app/layout/tutorials/reducer';
import { TutorialsState } from '#app/layout/tutorials/state';
import { warehousesReducer } from '#app/layout/warehouses/reducer';
import { WarehousesState } from '#app/layout/warehouses/state';
import { orderTemplatesReducer } from '#app/order-tools/templates/reducer';
import { OrderTemplatesState } from '#app/order-tools/templates/state';
import { ordersReducer } from '#app/orders/store/reducer';
import { OrdersState } from '#app/orders/store/state';
import { feedbackTopicsReducer } from '#app/profile/feedback-topics/reducer';
import { FeedbackTopicsState } from '#app/profile/feedback-topics/state';
import { loyaltyReducer } from '#app/rewards/loyalty/reducer';
import { LoyaltyState } from '#app/rewards/loyalty/state';
import { modalsReducer } from '#app/ui/modals/store/reducer';
import { ModalEntry } from '#app/ui/modals/store/state';

export interface RootState {
  router?: RouterReducerState;
  cart: CartState;
  catalog: CatalogState;
  products: ProductsState;
  promotions: PromotionsState;
  orders: OrdersState;
  templates: OrderTemplatesState;
  notifications: NotificationsState;
  insights: InsightsState;
  carousels: CarouselsState;
  loyalty: LoyaltyState;
  feedbackTopics: FeedbackTopicsState;
  widgets: WidgetsState;
  serverError: ServerErrorState;
  settings: SettingsState;
  auth: AuthState;
  cmsImages: CmsImagesState;
  modals: readonly ModalEntry[];
  tutorials: TutorialsState;
  warehouses: WarehousesState;
  nativeMobileAppState: NativeMobileAppState;
}

export const rootReducers: ActionReducerMap<RootState> = {
  router: routerReducer,
  cart: cartReducer,
  catalog: catalogReducer,
  products: productsReducer,
  promotions: promotionsReducer,
  orders: ordersReducer,
  templates: orderTemplatesReducer,
  notifications: notificationsReducer,
  insights: insightsReducer,
  carousels: carouselsReducer,
  loyalty: loyaltyReducer,
  feedbackTopics: feedbackTopicsReducer,
  widgets: widgetsReducer,
  serverError: serverErrorReducer,
  settings: settingsReducer,
  auth: authReducer,
  cmsImages: cmsImagesReducer,
  modals: modalsReducer,
  tutorials: tutorialsReducer,
  warehouses: warehousesReducer,
  nativeMobileAppState: nativeAppReducer,
};

/** What a sign-out leaves alone; every other slice starts again from its initial state. */
const keptAtSignOut = ['router', 'settings', 'cmsImages'];

export function logoutMetaReducer(reducer: ActionReducer<RootState>): ActionReducer<RootState> {
  return (state, action: Action) => {
    if (state && action.type === AuthActionType.AUTH_USER_LOGOUT) {
      const kept = Object.entries(state).filter(([slice]) => keptAtSignOut.includes(slice));
      return reducer(Object.fromEntries(kept) as unknown as RootState, action);
    }
    return reducer(state, action);
  };
}
