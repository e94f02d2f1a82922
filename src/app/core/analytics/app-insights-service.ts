/*
 * Loads the telemetry client once the store holds an instrumentation key, then keeps the signed-in
 * user on it up to date. `initialize` starts this by subscribing to the key and user, and `follow`
 * handles each pair in turn. The page and event methods forward to the client, so a call made
 * before it exists is dropped, not queued. `isReady` lets callers see when calls begin to count.
 */
import { inject, Service, signal } from '@angular/core';
import type { ApplicationInsights } from '@microsoft/applicationinsights-web';
import { createSelector, Store } from '@ngrx/store';
import { concatMap, filter } from 'rxjs';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import type { AuthState } from '#app/core/auth-state/state';
import { appVersion } from '#app/core/config/app-version';
import { environment } from '#app/core/config/environment';
import { release } from '#app/core/config/release';
import { selectInstrumentationKey } from '#app/core/settings/selectors';
import type { TelemetryEventName } from './telemetry';

/**
 * The result is memoized: a new object appears when the key or the user changes, so other changes
 * in the store do not reach `follow`.
 */
const selectReporting = createSelector({ key: selectInstrumentationKey, user: selectAuthUser });

/** Counts and times for the telemetry service, where the server names one. Without it every call does nothing. */
@Service()
export class AppInsightsService {
  private readonly store = inject(Store);
  private client?: ApplicationInsights;
  private userType?: string;
  private readonly hasClient = signal(false);

  readonly isReady = this.hasClient.asReadonly();

  initialize(): void {
    // `concatMap` lets one `follow` finish before the next begins. The first waits for the
    // library, and a user who signs in meanwhile is applied after it, so no second client is built
    // and users keep their order.
    this.store
      .select(selectReporting)
      .pipe(
        filter(({ key }) => Boolean(key)),
        concatMap(({ key = '', user }) => this.follow(key, user)),
      )
      // Its client is not kept for the time without a network.
      .subscribe({ error: (error: unknown) => console.warn('This visit is not reported', error) });
  }

  startTrackingPage(name: TelemetryEventName): void {
    this.client?.startTrackPage(name);
  }

  endTrackingPage(url: string, name: TelemetryEventName): void {
    this.client?.stopTrackPage(name, url, this.properties);
  }

  /** For a page that was there before the service's client, after so many milliseconds. */
  trackPage(url: string, name: TelemetryEventName, duration: number): void {
    this.client?.trackPageView({ name, uri: url, properties: { ...this.properties, duration } });
  }

  startTrackingEvent(name: TelemetryEventName): void {
    if (!this.client) return;
    // The name goes on the trace first, so that telemetry sent while the event runs is grouped
    // under it.
    this.client.context.telemetryTrace.name = name;
    this.client.startTrackEvent(name);
  }

  endTrackingEvent(name: TelemetryEventName): void {
    this.client?.stopTrackEvent(name, this.properties);
  }

  trackEvent(name: TelemetryEventName, properties?: Record<string, unknown>): void {
    this.client?.trackEvent({ name }, properties);
  }

  /**
   * Goes out with tracked pages and with the end of timed events. `trackEvent` passes on just what
   * its caller gives.
   */
  private get properties(): Record<string, string> {
    return this.userType ? { userType: this.userType } : {};
  }

  private async follow(instrumentationKey: string, user: AuthState['data']['user']): Promise<void> {
    // The first key decides: a later one leaves the existing client in place. If loading fails,
    // the error ends the subscription in `initialize`.
    this.client ??= await this.load(instrumentationKey);
    this.userType = user?.userType;
    // The `true` also keeps the user's id in a cookie, so a user who is gone has to be cleared
    // explicitly.
    if (user) this.client.setAuthenticatedUserContext(user.id, user.contactId, true);
    else this.client.clearAuthenticatedUserContext();
    // Set last, so that whoever waits for `isReady` finds the user already on the client.
    this.hasClient.set(true);
  }

  private async load(instrumentationKey: string): Promise<ApplicationInsights> {
    // Imported on demand, so a deployment without a key never downloads the library.
    const [{ ApplicationInsights }, { hidePrivateData }] = await Promise.all([
      import('@microsoft/applicationinsights-web'),
      import('./private-data'),
    ]);
    const endpointUrl = `${environment.telemetry}/v2/track`;
    const client = new ApplicationInsights({
      config: {
        instrumentationKey,
        endpointUrl,
        enableAutoRouteTracking: true,
        // The service's maker would set up the client from afar.
        extensionConfig: { AppInsightsCfgSyncPlugin: { cfgUrl: '' } },
      },
    });
    client.loadAppInsights();
    // The wrapper object is new, but it holds the record's own `baseData` and `data`, so changes
    // made inside them reach what is sent.
    client.addTelemetryInitializer(({ baseData, data }) => hidePrivateData({ baseData, data }));
    Object.assign(client.context.application, { ver: appVersion, build: release });
    return client;
  }
}
