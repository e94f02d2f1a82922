export * from './actions';
export * from './loyalty-service';
export * from './selectors';
