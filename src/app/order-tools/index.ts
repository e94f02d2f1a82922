export { ordersTemplateSelect, ordersTemplatesPending } from './templates/actions';
export {
  selectOrderTemplates,
  selectSelectedTemplateView,
  selectTemplateNameExists,
} from './templates/selectors';
