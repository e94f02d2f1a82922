/*
 * Tells iOS and Android apart by the user agent, which is read once when the service is created.
 */
import { DOCUMENT, inject, Service } from '@angular/core';

@Service()
export class MobileService {
  /**
   * Without a window the text is empty, which leads to 'non-mobile or unknown'.
   */
  private readonly userAgent = inject(DOCUMENT).defaultView?.navigator.userAgent ?? '';

  getMobileOperatingSystem(): 'iOS' | 'Android' | 'non-mobile or unknown' {
    if (/ipad|iphone|ipod/i.test(this.userAgent)) return 'iOS';
    return /android/i.test(this.userAgent) ? 'Android' : 'non-mobile or unknown';
  }
}
