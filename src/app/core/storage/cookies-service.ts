/*
 * Reads and writes cookies through the injected document. The setters differ only in lifetime and
 * share one writer, whose escaping `getCookie` undoes.
 */
import { DOCUMENT, inject, Service } from '@angular/core';

const day = 24 * 60 * 60;

/** Cookies of the whole site. Ids reach the server as they are; only what would end a value is escaped. */
@Service()
export class CookiesService {
  private readonly document = inject(DOCUMENT);

  /**
   * Without `max-age` the cookie lasts for the browser session.
   */
  setCookie(name: string, value: string): void {
    this.write(name, value);
  }

  setExpireCookie(name: string, value: string): void {
    this.write(name, value, `max-age=${365 * day};`);
  }

  setExpireItemListCookie(name: string, value: string): void {
    this.write(name, value, `max-age=${30 * day};`);
  }

  getCookie(name: string): string | undefined {
    const found = this.document.cookie.split('; ').filter((cookie) => cookie.startsWith(`${name}=`));
    // Two cookies of the same name give undefined, since nothing tells which one counts.
    const value = found.length === 1 ? found[0]?.slice(name.length + 1) : undefined;
    // `%25` must come last. A stored `%253B` stands for the text `%3B`; the other way round it
    // would end as a semicolon.
    return value?.replace(/%3B/g, ';').replace(/%25/g, '%');
  }

  deleteCookie(name: string): void {
    this.document.cookie = `${name}=; path=/; expires=${new Date(0).toUTCString()};`;
  }

  private write(name: string, value: string, lifetime = ''): void {
    const escaped = value.replace(/%/g, '%25').replace(/;/g, '%3B');
    this.document.cookie = `${name}=${escaped};path=/;secure;SameSite=Lax;${lifetime}`;
  }
}
