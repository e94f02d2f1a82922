/** A written amount that is taken off. From right to left its sign joins the digits, or it would go behind them. */
export const asDeduction = (amount: string): string =>
  document.dir === 'rtl' ? amount.replace(/\d(.*\d)?/, (digits) => `\u2066−${digits}\u2069`) : `−${amount}`;
