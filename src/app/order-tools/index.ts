export { ordersTemplatesPending } from './templates/actions';
export { selectOrderTemplates } from './templates/selectors';
