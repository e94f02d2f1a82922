/** One line of the table of totals. */
export interface TotalsLine {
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

export const divider: TotalsLine = { look: 'divider' };

/** The lines whose condition holds, in their order. */
export const linesWhere = (...lines: [condition: unknown, line: () => TotalsLine | TotalsLine[]][]) =>
  lines.flatMap(([condition, line]) => (condition ? line() : []));
