/** People and servers write the codes of coupons in either case. */
export const isSameCode = (one: string, other: string): boolean => one.toUpperCase() === other.toUpperCase();
