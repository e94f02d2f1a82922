import { readFile } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { gzipSync } from 'node:zlib';
import { pageHeaders } from '../tools/headers.ts';
import usualSettings from './deployment.json' with { type: 'json' };
import { bulkOrderSheet, trackingPage } from './files.ts';
import { countryFiles } from './phone-app.ts';

/** The folder of the built client. */
export const usualClient = process.env['SANDBOX_CLIENT'] ?? join(import.meta.dirname, '../dist');

const deploymentFile = '/deployment.json';

/**
 * Each deployment may put a file of its own beside the client; this one names the outside hosts of the browser tests.
 * The payment provider is the only one that answers.
 */
const readDeployment = (root: string, paymentPages: string): Promise<string> =>
  readFile(root + deploymentFile, 'utf8').catch(() =>
    JSON.stringify(usualSettings).replaceAll('https://pay.example.test', paymentPages),
  );

const types: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.webmanifest': 'application/manifest+json',
  '.woff2': 'font/woff2',
};

/** Files that the backend writes itself. */
const written: Record<string, () => Blob> = Object.fromEntries(
  [bulkOrderSheet, trackingPage, ...countryFiles].map(({ path, write }) => [path, write]),
);

const packed = new Map<string, Buffer>();

/**
 * The built client. A path without a file ending is one of its pages, whatever it says behind a semicolon. Amounts have
 * a dot, too. Stylesheets that are not shipped are missing.
 */
export async function serveFile(
  path: string,
  request: IncomingMessage,
  response: ServerResponse,
  root: string,
  paymentPages: string,
): Promise<void> {
  // The background worker fetches the page by its name, and keeps the headers with it.
  const [page = ''] = path.split(';');
  const isPage = !/\.[a-z]\w*$/.test(page) || path === '/index.html';
  // The backend cuts pictures to the size in their names; here one fits all.
  const name = decodeURIComponent(path).replace(/_thumb_\d+x\d+/, '');
  const file = join(root, isPage ? 'index.html' : normalize(name));
  // The page scripts of other makers come with a deployment; here they do nothing.
  const pageScript = name.startsWith('/scripts/') ? Buffer.from('') : undefined;
  const deployment = isPage || name === deploymentFile ? await readDeployment(root, paymentPages) : '';
  const standIn = deployment ? Buffer.from(deployment) : pageScript;
  const own = await written[name]?.().arrayBuffer();
  const content =
    (own && Buffer.from(own)) ??
    (file.startsWith(root) ? await readFile(file).catch(() => standIn) : undefined);
  if (!content) {
    response.writeHead(404).end();
    return;
  }
  const headers: Record<string, string> = {
    ...(isPage && pageHeaders(String(content), JSON.parse(deployment) as typeof usualSettings)),
    'Content-Type': types[extname(file)] ?? 'application/octet-stream',
    'Cache-Control': /-[\w-]{8}\.(js|css)$/.test(file) ? 'max-age=31536000, immutable' : 'no-cache',
  };
  const canPack = request.headers['accept-encoding']?.includes('gzip') && extname(file) !== '.woff2';
  if (!canPack) {
    response.writeHead(200, headers).end(content);
    return;
  }
  const version = `${file} ${content.length}`;
  const body = packed.get(version) ?? gzipSync(content);
  if (headers['Cache-Control'] !== 'no-cache') packed.set(version, body);
  response.writeHead(200, { ...headers, 'Content-Encoding': 'gzip', Vary: 'Accept-Encoding' }).end(body);
}
