import { securityRoutes } from './security.ts';
import { settingsRoutes } from './settings.ts';

export const apiRoutes = [...securityRoutes, ...settingsRoutes];
