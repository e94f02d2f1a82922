import { Service } from '@angular/core';

@Service()
export class CartQuantityService {
  /** The price to strike out; without a discount it is the one that holds. */
  getOldPrice(listPrice: number, salePrice: number): number {
    return Math.max(listPrice, salePrice);
  }
}
