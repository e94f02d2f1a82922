export { FigureList } from './figures/figure-list';
export { PerfBox } from './figures/perf-box';
