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

  decrementQuantityValue(value: number, first?: number, second?: number): number {
    if (!first) return value - 1;
    if (value === 1 && second && second < 1) return second;
    if (value === second && value !== first) return first;
    return value === first ? 0 : value - 1;
  }

  /** Three cases of 24 are 3 and 72 pieces; a quarter of one is "1/4" and 6. */
  calculatePackagePart({ quantity, packageSize }: { quantity: number; packageSize: number }) {
    const totalQuantity = Math.round(quantity * packageSize);
    if (quantity >= 1) return { packageSize: Math.round(quantity), totalQuantity };
    const divisor = this.gcd(totalQuantity, packageSize) || 1;
    const part = `${Math.round(totalQuantity / divisor)}/${Math.round(packageSize / divisor)}`;
    return { packageSize: part, totalQuantity };
  }

  gcd(a: number, b: number): number {
    return b ? this.gcd(b, a % b) : Math.abs(a);
  }
}
