import { HttpRequest } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import {
  longPaths,
  quietAddresses,
  quietParts,
  quietPaths,
  quietTheFirstTime,
  singleOrders,
} from '#app/api/paths';
import { StorageKey } from '#app/core/config/storage-key';
import { Attendance } from '#app/core/inactivity/attendance';
import { isRead } from './session-end-interceptor';

/** The orders of the last months, kept for the time without the network. */
const keptOrders = /\/orders\/latest\?.*\bstartDate=/;

/** The user goes on reading while a list grows below. */
const isNextPage = ({ body, params }: HttpRequest<unknown>) =>
  ((body as { pageNumber?: number } | null)?.pageNumber ?? 0) > 1 || Number(params.get('Page')) > 0;

/** The customer goes on changing an order while the server says what each change makes of it. */
const isPreview = ({ body }: HttpRequest<unknown>) =>
  (body as { saveOrder?: boolean } | null)?.saveOrder === false;

/** An address without its parameters and without an id of 32 digits and what follows it. */
const pathOf = (url: string): string => url.replace(/(\?|\/[0-9a-f]{32}).*$/, '');

/** Decides which requests cover the page while they run. */
@Service()
export class LoaderRules {
  private readonly attendance = inject(Attendance);
  private firstTimes = [...quietTheFirstTime];

  isIgnored(request: HttpRequest<unknown>): boolean {
    const path = pathOf(request.url);
    // Asked first, since a first time counts whatever the other rules say.
    return (
      this.isFirstTime(request.url) ||
      this.attendance.isUnasked ||
      quietPaths.includes(path) ||
      quietAddresses.includes(request.urlWithParams) ||
      keptOrders.test(request.urlWithParams) ||
      isNextPage(request) ||
      isPreview(request) ||
      quietParts.some((part) => request.url.includes(part)) ||
      location.href.includes('/brands')
    );
  }

  /** Whether the user may go on before it has ended. Another press would do some changes twice. */
  isLong(request: HttpRequest<unknown>): boolean {
    return (
      isRead(request) ||
      // Visitors only fill in forms, which are sent once until their answer is there.
      !request.headers.has('Authorization') ||
      (request.method === 'PUT' && singleOrders.test(request.url)) ||
      longPaths.includes(pathOf(request.url))
    );
  }

  private isFirstTime(url: string): boolean {
    if (localStorage.getItem(StorageKey.reInitializeFirstTimeAPICall)) {
      this.firstTimes = [...quietTheFirstTime];
      localStorage.removeItem(StorageKey.reInitializeFirstTimeAPICall);
    }
    const found = this.firstTimes.findIndex((part) => url.includes(part));
    if (found >= 0) this.firstTimes.splice(found, 1);
    return found >= 0;
  }
}
