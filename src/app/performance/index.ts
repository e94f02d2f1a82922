export * from './figures/figure-list';
export * from './figures/perf-box';
