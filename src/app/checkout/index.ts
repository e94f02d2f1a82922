export { SharedDataService } from './shared-data-service';
