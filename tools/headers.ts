import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import type { DeploymentSettings } from '#app/core/config/deployment';
import { environment } from '#app/core/config/environment';
import { releaseIn } from './release.ts';
import { listFilesForWorker } from './worker-files.ts';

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
    'connect-src': ["'self'", environment.telemetry, ...identityProviders, ...paymentPages, ...pageScripts],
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
    'Cache-Control': 'no-cache',
  };
}

const inlineScripts = (page: string): string[] =>
  [...page.matchAll(/<script(?![^>]*\ssrc=)[^>]*>([^]*?)<\/script>/g)].map(
    ([, script = '']) => `'sha256-${createHash('sha256').update(script).digest('base64')}'`,
  );

/**
 * The headers for the page of a build and the deployment.json beside it. Who comes back gets the page from the
 * background worker, with the headers of the day when it was fetched. So their checksum stands in the page: other
 * headers make it a new version.
 */
export function renewHeaders(folder: string): Record<string, string> {
  const [page, settings] = [`${folder}/index.html`, `${folder}/deployment.json`];
  const origins = existsSync(settings) ? (JSON.parse(readFileSync(settings, 'utf8')) as Origins) : {};
  const content = readFileSync(page, 'utf8');
  const headers = pageHeaders(content, origins);
  const checksum = createHash('sha256').update(JSON.stringify(headers)).digest('hex').slice(0, 16);
  const marked = content
    .replace(/<meta name="headers"[^>]*>/, '')
    .replace('</head>', `<meta name="headers" content="${checksum}"></head>`);
  if (marked !== content) {
    writeFileSync(page, marked);
    listFilesForWorker(folder);
  }
  return headers;
}

interface Settings extends Origins, DeploymentSettings {
  /** Whose build belongs here. */
  country?: string;
}

const kinds: Record<keyof Settings, 'list' | 'text' | 'record'> = {
  outsideSystems: 'list',
  identityProviders: 'list',
  paymentPages: 'list',
  pageScripts: 'list',
  documentHosts: 'list',
  trackingPages: 'list',
  country: 'text',
  encryptSecretKey: 'text',
  cardScript: 'text',
  cardPages: 'text',
  cardFieldsScript: 'text',
  optimizelyScript: 'text',
  optimizelySdkKey: 'text',
  remittancePhone: 'text',
  remittanceEmail: 'text',
  countryFolder: 'text',
  countryTestCode: 'text',
  outsideScripts: 'record',
  appStorePages: 'record',
};

const kindOf = (value: unknown): string | undefined => {
  if (Array.isArray(value)) return value.every((item) => typeof item === 'string') ? 'list' : undefined;
  return typeof value === 'string' ? 'text' : value && typeof value === 'object' ? 'record' : undefined;
};

/**
 * The client passes over what it doesn't know, and browsers keep a page empty that the headers don't allow. The release
 * begins with its country.
 */
export function checkDeployment(settings: object, release = ''): string[] {
  const problems = Object.entries(settings).flatMap(([name, value]) => {
    const kind = (kinds as Partial<Record<string, string>>)[name];
    if (!kind) return [`There is no setting "${name}".`];
    if (kindOf(value) !== kind)
      return [`"${name}" has to be a ${kind}${kind === 'list' ? ' of texts' : ''}.`];
    // The client compares them letter by letter.
    const origins = kind === 'list' ? (value as string[]) : [];
    return origins
      .filter((text) => URL.parse(text)?.origin !== text)
      .map((text) => `"${name}" takes origins such as https://pay.example, without a path, not ${text}.`);
  });
  if (problems.length) return problems;
  const { country, paymentPages = [], pageScripts = [], ...addresses } = settings as Settings;
  if (country && !release.startsWith(`${country} `))
    return [`This is for ${country}, and the build is "${release}".`];
  const own = 'https://own.invalid';
  const allowed = [own, ...paymentPages, ...pageScripts];
  return (['cardScript', 'cardPages', 'cardFieldsScript'] as const).flatMap((name) => {
    const address = addresses[name];
    if (!address || allowed.includes(URL.parse(address, own)?.origin ?? '')) return [];
    return [`"paymentPages" lacks the origin of "${name}", ${address}.`];
  });
}

/** Prints the headers, and writes them beside the page as nginx reads them. */
export function printHeaders(): void {
  const file = 'dist/deployment.json';
  const release = releaseIn('dist');
  const problems = existsSync(file)
    ? checkDeployment(JSON.parse(readFileSync(file, 'utf8')) as object, release)
    : [];
  if (problems.length) {
    console.error([`${file}:`, ...problems].join('\n'));
    process.exit(1);
  }
  // What is printed to the other stream may go into a file.
  console.warn(`Build: ${release}`);
  if (!existsSync(file)) console.warn(`There is no ${file}, so no setting holds. Each build deletes it.`);
  const headers = Object.entries(renewHeaders('dist'));
  for (const [name, value] of headers) console.log(`${name}: ${value}`);
  writeFileSync(
    'dist/headers.conf',
    headers.map(([name, value]) => `add_header ${name} "${value}";\n`).join(''),
  );
}
