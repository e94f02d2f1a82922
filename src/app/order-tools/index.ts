export * from './templates/actions';
export * from './templates/selectors';
