import { bootstrapApplication } from '@angular/platform-browser';
import { AppRoot } from '#app/app';
import { appConfig } from '#app/app.config';

// The page tells the customer.
bootstrapApplication(AppRoot, appConfig).catch(reportError);
