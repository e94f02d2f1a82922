import { inject, Service } from '@angular/core';
import { NativeService } from '#app/core/device/native-service';
import { FeaturesService } from '#app/core/features/features-service';
import { ItemListLocation } from './item-list-location';

type AnalyticsRecord = Record<string, unknown>;

/** What the page's scripts offer. They load by themselves, so all of it may be missing. */
interface AnalyticsPage {
  digitalData?: AnalyticsRecord;
  callBootstrapperTrigger?: (event: string) => void;
}

/** An event as the tag manager knows it. */
export const eventEntry = (category: string, action: string, label?: string | null) =>
  label === undefined ? { category, action } : { category, action, label: label || null };

/** The page's data object, which the tag manager reads when it is told that something happened. */
@Service()
export class AnalyticsDataLayer {
  private readonly features = inject(FeaturesService);
  private readonly page = globalThis as AnalyticsPage;
  readonly application = {
    source: inject(NativeService).isNativeSource()
      ? ItemListLocation.DATA_SOURCE_APP
      : ItemListLocation.DATA_SOURCE_WEB,
  };

  get isOn(): boolean {
    return this.features.GoogleAnalytics;
  }

  get data(): AnalyticsRecord {
    return (this.page.digitalData ??= {});
  }

  /** Writes one part of the object, takes others out, and tells the tag manager. */
  set(event: string, part: AnalyticsRecord, ...outdated: string[]): void {
    for (const key of outdated) delete this.data[key];
    Object.assign(this.data, part);
    this.trigger(event);
  }

  replace(event: string, data: AnalyticsRecord): void {
    this.page.digitalData = data;
    this.trigger(event);
  }

  clear(): void {
    this.page.digitalData = {};
  }

  replacePage(pageType: string, primaryCategory: string, more: AnalyticsRecord = {}): void {
    this.page.digitalData = { page: { pageType, primaryCategory }, application: this.application, ...more };
    // The page's scripts may still be on their way.
    if (!this.trigger('pageData')) setTimeout(() => this.trigger('pageData'), 4000);
  }

  /** What a person does goes on, whatever becomes of this. */
  private trigger(event: string): boolean {
    try {
      this.page.callBootstrapperTrigger?.(event);
      return this.page.callBootstrapperTrigger !== undefined;
    } catch (error) {
      console.warn('Analytic script failed', error);
      return false;
    }
  }
}
