import { Routes } from '@angular/router';
import { Version } from './version';

export const versionRoutes: Routes = [{ path: '', component: Version }];
