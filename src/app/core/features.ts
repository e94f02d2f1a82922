import { ChildContactsEffects } from './auth-state/child-contacts-effects';
import type { AreaFeatures } from './store/area-features';

/** What of the foundation can wait for the sign-in. */
export const coreFeatures: AreaFeatures = { slices: [], effects: [ChildContactsEffects] };
