/**
 * Whether a click on a row opens it. Whoever draws the pointer over an amount wants to copy it, and that ends with a
 * click, too; one of the keyboard has no detail.
 */
export const opensRow = ({ detail }: MouseEvent): boolean => !detail || getSelection()?.type !== 'Range';
