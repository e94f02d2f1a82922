import { chromium } from '@playwright/test';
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
 * A browser with one empty page, watched by nobody. The test runner notes where in the code each request of its own
 * pages begins, which alone takes a third of the script time of a start.
 */
export async function startBareBrowser(): Promise<BareBrowser> {
  // A browser without a window says nothing of the largest paint.
  const browser = await chromium.launch({ executablePath: findWholeBrowser() ?? findBrowser() });
  const session = await browser.newBrowserCDPSession();
  const { targetId } = await session.send('Target.createTarget', { url: 'about:blank' });
  const { sessionId } = await session.send('Target.attachToTarget', { targetId });
  let lastId = 0;
  const call = <Result>(method: string, params = {}): Promise<Result> =>
    new Promise((done, fail) => {
      const id = ++lastId;
      const listen = ({ message }: { message: string }) => {
        const reply = JSON.parse(message) as Reply;
        if (reply.id !== id) return;
        session.off('Target.receivedMessageFromTarget', listen);
        if (reply.error) fail(new Error(`${method}: ${reply.error.message}`));
        else done(reply.result as Result);
      };
      session.on('Target.receivedMessageFromTarget', listen);
      const message = JSON.stringify({ id, method, params });
      void session.send('Target.sendMessageToTarget', { sessionId, message });
    });
  return { call, close: () => browser.close() };
}
