import { chromium } from '@playwright/test';
import { findBrowser, findWholeBrowser } from './browser.ts';

/** How many times slower the processor is than the machine's own. */
export const slowdown = 4;

interface Reply {
  id?: number;
  result?: unknown;
  error?: { message: string };
}

interface BareBrowser {
  /** What the script answers in the page. */
  ask: <Answer>(expression: string) => Promise<Answer>;
  /** Opens the page in the name of the user whose token this is. */
  open: (url: string, token?: string) => Promise<void>;
  /** What the page has taken since it was opened. */
  measure: () => Promise<(name: string) => number>;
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
  const ask = async <Answer>(expression: string): Promise<Answer> => {
    const options = { expression, awaitPromise: true, returnByValue: true };
    return (await call<{ result: { value: Answer } }>('Runtime.evaluate', options)).result.value;
  };
  const open = async (url: string, token = ''): Promise<void> => {
    await call('Emulation.setCPUThrottlingRate', { rate: slowdown });
    await call('Performance.enable', { timeDomain: 'threadTicks' });
    await call('Page.enable');
    const source = `localStorage['bearer_token'] = ${JSON.stringify(token)}`;
    if (token) await call('Page.addScriptToEvaluateOnNewDocument', { source });
    await call('Page.navigate', { url });
  };
  const measure = async () => {
    const { metrics } = await call<{ metrics: { name: string; value: number }[] }>('Performance.getMetrics');
    return (name: string) => metrics.find((entry) => entry.name === name)?.value ?? 0;
  };
  return { ask, open, measure, close: () => browser.close() };
}
