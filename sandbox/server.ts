import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout } from 'node:timers/promises';
import { answerApi } from './api.ts';
import { Controls } from './controls.ts';
import { Hubs } from './hubs.ts';
import { cardReturn, providerPort, startProvider } from './payments/provider.ts';
import { Refusal } from './routes.ts';
import { serveFile, usualClient } from './static.ts';
import { seed, type SeedOptions } from './state.ts';
import { readUpload } from './uploads.ts';

export interface Received {
  method: string;
  path: string;
  query: URLSearchParams;
  headers: IncomingMessage['headers'];
  cookies: Record<string, string>;
  /** Parsed where it is JSON, read where it is an uploaded file, else its text. */
  body: unknown;
}

interface SandboxOptions extends SeedOptions {
  /** Folder of the client to serve, when it is not the last build. */
  client?: string;
  /** Every answer takes this many milliseconds longer, as from a server at some distance. */
  delay?: number;
}

/** One origin for the client, the API, the hubs and the controls, and one for the payment provider. */
export async function startSandbox(
  port: number,
  { client = usualClient, delay = 0, ...options }: SandboxOptions = {},
): Promise<{ server: Server; port: number }> {
  const hubs = new Hubs();
  const paymentPages = await startProvider(providerPort(port), () => controls.state);
  const controls = new Controls(() => seed({ ...options, paymentPages }), hubs);
  const server = createServer((request, response) => {
    handle(request, response, controls, { client, delay }).catch((error: unknown) => {
      console.error(error);
      if (!response.headersSent) response.writeHead(500);
      response.end();
    });
  });
  // A connection that the server closes may just be taken for the next request on a busy machine.
  server.keepAliveTimeout = 0;
  hubs.listen(server);
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, 'localhost', resolve);
  });
  return { server, port: (server.address() as AddressInfo).port };
}

async function handle(
  request: IncomingMessage,
  response: ServerResponse,
  controls: Controls,
  { client, delay }: { client: string; delay: number },
): Promise<void> {
  const received = await receive(request);
  if (delay) await setTimeout(delay);
  const newCard = cardReturn(received, controls.state);
  try {
    if (received.path.startsWith('/_sandbox/')) {
      await send(response, 200, controls.answer(received));
    } else if (newCard) {
      response.writeHead(302, { Location: newCard }).end();
    } else if (received.path.startsWith('/storefrontapi/')) {
      controls.log(received);
      const forced = controls.forcedAnswer(received);
      // A late request of one test must not change what the next one finds.
      const { state } = controls;
      if (forced?.delay) await setTimeout(forced.delay);
      if (forced?.isHeld) await controls.released();
      if (forced?.drop === 'answer' || forced?.isDone) answerApi(state, received, cookieWriter(response));
      if (forced?.drop) request.socket.destroy();
      else if (forced?.status) await send(response, forced.status, forced.body ?? {});
      else {
        const reply = answerApi(state, received, cookieWriter(response));
        // Tests that call the API by themselves have nobody who fills them in.
        await send(response, 200, reply, received.headers['x-empty-lists'] ? undefined : nullWhereEmpty);
      }
    } else {
      await serveFile(received.path, request, response, client, controls.state.paymentPages);
    }
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    await send(response, error.status, error.body);
  }
}

async function receive(request: IncomingMessage): Promise<Received> {
  const url = new URL(request.url ?? '/', 'http://localhost');
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  const content = Buffer.concat(chunks);
  return {
    method: request.method ?? 'GET',
    path: url.pathname,
    query: url.searchParams,
    headers: request.headers,
    cookies: parseCookies(request.headers.cookie),
    body: await readBody(content, request.headers['content-type']),
  };
}

function readBody(content: Buffer<ArrayBuffer>, type = ''): unknown {
  if (type.startsWith('multipart/form-data')) return readUpload(content, type);
  const text = content.toString('utf8');
  return type.includes('json') && text ? JSON.parse(text) : text || undefined;
}

const parseCookies = (header = ''): Record<string, string> =>
  Object.fromEntries(
    header
      .split('; ')
      .filter(Boolean)
      .map((pair) => [
        pair.slice(0, pair.indexOf('=')),
        decodeURIComponent(pair.slice(pair.indexOf('=') + 1)),
      ]),
  );

const cookieWriter =
  (response: ServerResponse) =>
  (name: string, value: string): void =>
    void response.appendHeader('Set-Cookie', `${name}=${encodeURIComponent(value)}; Path=/; Secure`);

/** The backend has no empty lists. */
const nullWhereEmpty = (_: string, value: unknown): unknown =>
  Array.isArray(value) && !value.length ? null : value;

/** A text and a file travel bare, anything else as JSON. */
async function send(
  response: ServerResponse,
  status: number,
  body: unknown,
  write?: (name: string, value: unknown) => unknown,
): Promise<void> {
  if (body instanceof Blob) {
    response.writeHead(status, { 'Content-Type': body.type, 'Cache-Control': 'no-store' });
    response.end(Buffer.from(await body.arrayBuffer()));
    return;
  }
  const isText = typeof body === 'string';
  response.writeHead(status, {
    'Content-Type': isText ? 'text/plain; charset=utf-8' : 'application/json',
    'Cache-Control': 'no-store',
  });
  response.end(isText ? body : JSON.stringify(body ?? null, write));
}
