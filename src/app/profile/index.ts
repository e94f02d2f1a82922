export { OpcoInfo } from './contact/opco-info';
