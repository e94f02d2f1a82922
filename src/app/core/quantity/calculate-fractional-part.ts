/** How many packages a quantity makes. Less than one package is cut to two decimals, never rounded up. */
export function calculateFractionalPart(quantity: number, packageSize: number): number {
  const packages = quantity / packageSize;
  return packages > 0 && packages < 1 ? Math.floor((quantity * 100) / packageSize) / 100 : packages;
}
