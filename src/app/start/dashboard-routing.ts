import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { dashboardRoutes } from '#app/app.routes';
import { CoreService } from '#app/core/routing/core-service';

@Service({ autoProvided: false })
export class DashboardRouting extends CoreService {
  private readonly router = inject(Router);
  private isCurrentRoutingWithDashboard = false;

  setMainRoutingWithDashboard(): void {
    if (this.isCurrentRoutingWithDashboard) return;
    this.isCurrentRoutingWithDashboard = true;
    this.router.resetConfig([...dashboardRoutes, ...this.router.config.slice(1)]);
  }
}
