import { Service } from '@angular/core';

/** The steps in which a product is ordered, and the parts of a package that they make. */
@Service()
export class QuantityService {
  /** Small steps first, as a quarter and half a case, then whole packages. */
  incrementQuantityValue(value: number, first?: number, second?: number): number {
    if (!first) return value + 1;
    if (value < first) return first;
    if (second && value < second) return second;
    return value < 1 ? 1 : value + 1;
  }

  /** Nothing follows below the first step. */
  decrementQuantityValue(value: number, first?: number, second?: number): number {
    if (!first) return value - 1;
    if (value === first) return 0;
    if (value === 1 && second && second < 1) return second;
    return value === second ? first : value - 1;
  }

  /** Two and a half cases of 24 are 2.5 and 60 pieces; a quarter of one is "1/4" and 6. */
  calculatePackagePart({ quantity, packageSize }: { quantity: number; packageSize: number }) {
    const totalQuantity = Math.round(quantity * packageSize);
    if (quantity >= 1) return { packageSize: quantity, totalQuantity };
    const divisor = this.gcd(totalQuantity, packageSize) || 1;
    const part = `${Math.round(totalQuantity / divisor)}/${Math.round(packageSize / divisor)}`;
    return { packageSize: part, totalQuantity };
  }

  gcd(a: number, b: number): number {
    return b ? this.gcd(b, a % b) : Math.abs(a);
  }
}
