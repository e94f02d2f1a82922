import { Service } from '@angular/core';

type PackageTypeOf = (productId: string) => string | undefined;

/** In one country the unit that the catalogue shows also holds for the line. The catalogue tells it here. */
@Service()
export class ShownUnits {
  packageTypeOf: PackageTypeOf = () => undefined;
}
