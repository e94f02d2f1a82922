export { AnalyticRouteService, type PageAnalytics } from './analytic-route-service';
export { AnalyticService } from './analytic-service';
export { AppInsightsService } from './app-insights-service';
export { ItemListLocation, noUpdate } from './item-list-location';
export { ItemLocationService } from './item-location-service';
export { OptimizelyService } from './optimizely-service';
export { SignInReports } from './sign-in-reports';
export { TelemetryEventName } from './telemetry';
export { TelemetryService } from './telemetry-service';
