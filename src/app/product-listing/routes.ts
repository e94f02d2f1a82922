import { orderingGuards } from '#app/core/guards/guards';
import { notBuilt } from '#app/core/pages/not-built/not-built';

export const brandsRoutes = notBuilt(...orderingGuards);
