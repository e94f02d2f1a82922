export { AddProduct } from './edit/add-product';
export { OrderEdit } from './edit/order-edit';
export type { EditedLine, OrderEditor } from './edit/order-editor';
export { mayLeaveOrder, UnsavedOrder } from './edit/unsaved-order';
export { OrderNotes } from './notes/order-notes';
export { OrderDetailsService } from './order-details-service';
export { OrderReasons } from './reasons/order-reasons';
export { OrderTotals } from './totals/order-totals';
