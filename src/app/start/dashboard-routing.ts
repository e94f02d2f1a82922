import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { dashboardRoutes } from '#app/app.routes';
import { MainRouting } from '#app/core/routing/main-routing';

@Service({ autoProvided: false })
export class DashboardRouting extends MainRouting {
  private readonly router = inject(Router);
  private isCurrentRoutingWithDashboard = false;

  beginWithDashboard(): void {
    if (this.isCurrentRoutingWithDashboard) return;
    this.isCurrentRoutingWithDashboard = true;
    this.router.resetConfig([...dashboardRoutes, ...this.router.config.slice(1)]);
  }
}
