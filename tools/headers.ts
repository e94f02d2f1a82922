import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { environment } from '#app/core/config/environment';

/** The origins that a deployment adds to its own, by what they are for. The README explains each. */
interface Origins {
  outsideSystems?: string[];
  identityProviders?: string[];
  paymentPages?: string[];
  pageScripts?: string[];
  documentHosts?: string[];
  trackingPages?: string[];
}

/** With these headers the web server answers every page of the client. They also hold in the browser tests. */
export function pageHeaders(page: string, origins: Origins): Record<string, string> {
  const {
    outsideSystems = [],
    identityProviders = [],
    paymentPages = [],
    pageScripts = [],
    documentHosts = [],
    trackingPages = [],
  } = origins;
  const policy: Record<string, string[]> = {
    'default-src': ["'self'"],
    // The build itself writes a script into the page, which its checksum lets through. Payments go over to their
    // provider by a script that comes with the server's answer; the client runs it from a blob.
    'script-src': ["'self'", 'blob:', ...inlineScripts(page), ...paymentPages, ...pageScripts],
    // The framework adds the styles of a component with its first use.
    'style-src': ["'self'", "'unsafe-inline'"],
    'img-src': ["'self'", 'data:', 'blob:', 'https:'],
    'font-src': ["'self'", 'data:'],
    'connect-src': ["'self'", ...identityProviders, ...paymentPages, ...pageScripts],
    'frame-src': [
      "'self'",
      new URL(environment.videos.player).origin,
      ...outsideSystems,
      ...documentHosts,
      ...identityProviders,
      ...paymentPages,
      ...pageScripts,
      ...trackingPages,
    ],
    'form-action': ["'self'", ...paymentPages],
    'frame-ancestors': ["'self'"],
    'base-uri': ["'self'"],
    'object-src': ["'none'"],
  };
  return {
    'Content-Security-Policy': Object.entries(policy)
      .map(([name, sources]) => [name, ...new Set(sources)].join(' '))
      .join('; '),
    'Referrer-Policy': 'strict-origin',
    'X-Content-Type-Options': 'nosniff',
  };
}

const inlineScripts = (page: string): string[] =>
  [...page.matchAll(/<script(?![^>]*\ssrc=)[^>]*>([^]*?)<\/script>/g)].map(
    ([, script = '']) => `'sha256-${createHash('sha256').update(script).digest('base64')}'`,
  );

/** Prints them for the last build and its deployment.json, ready for the configuration of a web server. */
export function printHeaders(): void {
  const settings = existsSync('dist/deployment.json') ? readFileSync('dist/deployment.json', 'utf8') : '{}';
  const headers = pageHeaders(readFileSync('dist/index.html', 'utf8'), JSON.parse(settings) as Origins);
  for (const [name, value] of Object.entries(headers)) console.log(`${name}: ${value}`);
}
