export { NotBuilt, notBuilt } from './not-built/not-built';
