import { ofCenter } from '#app/core/store/of-center';

/** The catalogue of a centre. One that was read for the whole outlet has no id and serves every centre. */
export const catalogOf = <T extends { id?: string }>(
  catalogs: readonly T[],
  centerId: string,
): T | undefined => ofCenter(catalogs, centerId) ?? catalogs.find(({ id }) => !id);
