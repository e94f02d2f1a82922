/** Small things that the areas' seeds share. */
export const picture = (name: string): string => `/assets/static/images/${name}.svg`;

const hour = 3_600_000;

/** The moment so many hours from now, or ago when negative. */
export const hoursFromNow = (hours: number): string => new Date(Date.now() + hours * hour).toISOString();
