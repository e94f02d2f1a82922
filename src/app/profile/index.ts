export * from './contact/opco-info';
