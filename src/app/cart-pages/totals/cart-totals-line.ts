/** One line of a cart's totals, which also explain themselves and take a coupon. */
export interface CartTotalsLine {
  /** Key of its text. */
  title?: string;
  titleParams?: Record<string, unknown>;
  /** The line shows it under the title. */
  note?: string;
  /** Explained in a tooltip beside the title. */
  explanation?: 'deposit' | 'deposits' | 'empties-return';
  value?: string;
  /** Key of the unit that follows the value. */
  unit?: string;
  /** A struck amount under the value. */
  oldValue?: string;
  look?: 'discount' | 'savings' | 'total' | 'divider';
  isNegative?: boolean;
  /** Set on the line where the panel places the coupon entry. */
  isCoupon?: boolean;
}

export const divider: CartTotalsLine = { look: 'divider' };

/** The lines whose condition holds, in their order. */
export const linesWhere = (...lines: [condition: unknown, line: () => CartTotalsLine | CartTotalsLine[]][]) =>
  lines.flatMap(([condition, line]) => (condition ? line() : []));
