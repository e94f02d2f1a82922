import { spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import { findBrowser, findWholeBrowser } from './browser.ts';

interface Reply {
  id?: number;
  result?: unknown;
  error?: { message: string };
}

interface BareBrowser {
  call: <Result = unknown>(method: string, params?: object) => Promise<Result>;
  close: () => Promise<void>;
}

/**
 * A browser with one empty page, watched by nobody. The test runner's browser notes where in the code each request
 * begins, which alone takes a third of the script time of a start.
 */
export async function startBareBrowser(): Promise<BareBrowser> {
  const profile = mkdtempSync(join(tmpdir(), 'bench-'));
  const options = ['--headless=new', '--no-sandbox', '--no-first-run', '--remote-debugging-port=0'];
  // A browser without a window says nothing of the largest paint.
  const browser = spawn(
    findWholeBrowser() ?? findBrowser(),
    [...options, `--user-data-dir=${profile}`, 'about:blank'],
    {
      stdio: ['ignore', 'ignore', 'pipe'],
    },
  );
  const ended = new Promise((done) => browser.once('exit', done));
  let port = '';
  for await (const line of createInterface(browser.stderr)) {
    port = /listening on ws:\/\/[^:]+:(\d+)/.exec(line)?.[1] ?? '';
    if (port) break;
  }
  const targets = await fetch(`http://127.0.0.1:${port}/json/list`);
  const pages = (await targets.json()) as { type: string; webSocketDebuggerUrl: string }[];
  const socket = new WebSocket(pages.find(({ type }) => type === 'page')?.webSocketDebuggerUrl ?? '');
  await new Promise((done) => socket.addEventListener('open', done, { once: true }));

  let lastId = 0;
  const call = <Result>(method: string, params = {}): Promise<Result> =>
    new Promise((done, fail) => {
      const id = ++lastId;
      const listen = ({ data }: MessageEvent<string>) => {
        const reply = JSON.parse(data) as Reply;
        if (reply.id !== id) return;
        socket.removeEventListener('message', listen);
        if (reply.error) fail(new Error(`${method}: ${reply.error.message}`));
        else done(reply.result as Result);
      };
      socket.addEventListener('message', listen);
      socket.send(JSON.stringify({ id, method, params }));
    });
  const close = async () => {
    socket.close();
    browser.kill();
    await ended;
    rmSync(profile, { recursive: true, force: true, maxRetries: 5 });
  };
  return { call, close };
}
