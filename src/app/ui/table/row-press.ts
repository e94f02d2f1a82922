/**
 * Whether a click on a row opens it. Whoever draws the pointer over an amount wants to copy it, and that ends with a
 * click, too. A press on a button, also by the keyboard, leaves marked what was marked before.
 */
export const opensRow = ({ target }: MouseEvent): boolean =>
  getSelection()?.type !== 'Range' || Boolean((target as Element).closest('button'));
