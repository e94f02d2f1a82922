/*
 * Loads the testing service's library and reports which variant a visitor was given.
 * `createOptimizely` has to run first: it stores a promise of the client, which the other methods
 * await, and until then that promise yields null. `isOptimizelyEnabled` takes a decision, and both
 * reports build on it once `readyOptimizely` agrees. A library that fails to load or get ready
 * means that nothing is reported, not that the caller fails.
 */
import { DOCUMENT, inject, Service } from '@angular/core';
import type { CurrentUser } from '#app/api/security/types';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { CookieName } from '#app/core/config/cookie-name';
import { Deployment } from '#app/core/config/deployment';
import { loadScript } from '#app/core/page-scripts/load-script';
import { CookiesService } from '#app/core/storage/cookies-service';
import { AnalyticsDataLayer } from './data-layer';

interface TestDecision {
  enabled: boolean;
  /** The experiment. */
  ruleKey: string | null;
  variationKey: string | null;
}

interface TestUser {
  decide(flagKey: string): TestDecision;
  setAttribute(name: string, value: string | null): void;
  trackEvent(name: string): void;
}

interface TestClient {
  onReady(): Promise<{ success?: boolean } | undefined>;
  createUserContext(userId: string, attributes: Record<string, string>): TestUser | null;
}

declare global {
  interface Window {
    /** The library of the testing service, which its own script brings. */
    optimizelySdk?: { createInstance(options: { sdkKey: string }): TestClient | null };
  }
}

/**
 * The one flag whose decision is written to the page's data, and the one both reports ask for.
 */
const comparedWithItself = 'a_a_test';

/** Lets the testing service choose variants for anonymous visitors. Without a key of the deployment there are none. */
@Service()
export class OptimizelyService {
  private readonly configuration = inject(ConfigurationService);
  private readonly cookies = inject(CookiesService);
  private readonly deployment = inject(Deployment);
  private readonly document = inject(DOCUMENT);
  private readonly layer = inject(AnalyticsDataLayer);
  private client: Promise<TestClient | null> = Promise.resolve(null);
  /**
   * Built once, from fields that must be declared above it. Without a user agent the result is
   * `unknown` and `desktop`.
   */
  private readonly attributes = {
    ...describeBrowser(this.document.defaultView?.navigator.userAgent ?? ''),
    OpCo: this.configuration.getCurrentConfiguration(),
  };

  createOptimizely(): void {
    // The failure becomes null here, so the stored promise does not reject and users of it need
    // only check for null.
    this.client = this.create().catch((error: unknown) => {
      console.warn('The testing service is not there', error);
      return null;
    });
  }

  async readyOptimizely(): Promise<boolean> {
    try {
      const client = await this.client;
      // Only an explicit `success: false` counts as not ready. An empty answer passes.
      return client !== null && (await client.onReady())?.success !== false;
    } catch {
      return false;
    }
  }

  /** One id for each browser, which says nothing about the person. */
  initializeUserContext(): string {
    const known = this.cookies.getCookie(CookieName.CURRENT_OPTIMIZELY_ENDUSERID);
    if (known) return known;
    // Browsers offer `randomUUID` only on secure pages.
    const made = crypto.randomUUID();
    this.cookies.setExpireCookie(CookieName.CURRENT_OPTIMIZELY_ENDUSERID, made);
    return made;
  }

  async isOptimizelyEnabled(flagKey: string): Promise<(TestDecision & { user: TestUser }) | null> {
    // Without a client the arguments are not evaluated either, so no id is made. This does not
    // wait for the client to be ready, which is left to the caller.
    const user = (await this.client)?.createUserContext(this.initializeUserContext(), this.attributes);
    if (!user) return null;
    const { enabled, ruleKey, variationKey } = user.decide(flagKey);
    if (enabled && flagKey === comparedWithItself) {
      const decision = { optimizely_experiment: ruleKey, optimizely_variant: variationKey };
      // Replaces the page's whole data object, so whatever was in it before is lost.
      this.layer.replace('optimizely_decision_fx', decision);
    }
    return { enabled, ruleKey, variationKey, user };
  }

  /** The sign-in page reports more of its own first. */
  async reportDecision(pageType: string): Promise<void> {
    // Done before the check, so the browser gets its id even where the testing service is missing.
    this.initializeUserContext();
    if (!(await this.readyOptimizely())) return;
    const decide = () => void this.isOptimizelyEnabled(comparedWithItself);
    // Deciding at once would wipe the data that the sign-in page is still reporting.
    if (pageType === 'login') setTimeout(decide, 5000);
    else decide();
  }

  async reportSignIn({ userType, contact }: CurrentUser): Promise<void> {
    // Gives false when the service is not ready and null without a user context, and the next line
    // stops at both.
    const decision = (await this.readyOptimizely()) && (await this.isOptimizelyEnabled(comparedWithItself));
    if (!decision || !decision.enabled) return;
    // The attributes have to be set before `trackEvent`, because the event carries those the
    // context has at that moment.
    decision.user.setAttribute('Category', 'Default');
    decision.user.setAttribute('CompanyID', contact?.outlet?.outerId ?? null);
    decision.user.setAttribute('CustomerType', userType ?? null);
    decision.user.trackEvent('login');
  }

  private async create(): Promise<TestClient | null> {
    const { optimizelyScript, optimizelySdkKey } = await this.deployment.read();
    if (!optimizelySdkKey) return null;
    // The script puts `optimizelySdk` on the window, so it must have loaded before the next line
    // reads it.
    await loadScript(this.document, optimizelyScript);
    return this.document.defaultView?.optimizelySdk?.createInstance({ sdkKey: optimizelySdkKey }) ?? null;
  }
}

/** The more particular name first: most browsers also call themselves by the others'. */
const browsers: [name: string, sign: RegExp][] = [
  ['MS-Edge', /edg/i],
  ['Opera', /opr\//i],
  ['Samsung', /samsungbrowser/i],
  ['Firefox', /firefox|fxios/i],
  ['Chrome', /chrome|crios/i],
  ['Safari', /safari/i],
];

function describeBrowser(userAgent: string): { Browser: string; Device: string } {
  // The first match wins. Edge's user agent contains `Chrome`, `Safari` and `Edg`, and gives
  // `MS-Edge` because that sign is tried first. With no match the empty array lets the default
  // `unknown` apply.
  const [browser = 'unknown'] = browsers.find(([, sign]) => sign.test(userAgent)) ?? [];
  // Android without a later `mobile` counts as a tablet. This is asked before the mobile test, as
  // an iPad's user agent can contain `Mobile` too.
  const isTablet = /ipad|tablet|android(?!.*mobile)/i.test(userAgent);
  const isMobile = /mobile|iphone|ipod/i.test(userAgent);
  return { Browser: browser, Device: isTablet ? 'tablet' : isMobile ? 'mobile' : 'desktop' };
}
