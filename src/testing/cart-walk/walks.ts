import { Tab } from './tab';

// Seeds to walk in place of the few of each test run, however long it takes:
// WALKS=1-1000 npm run unit -- --include '**/random-*.spec.ts'
const [firstSeed = 1, lastSeed = Infinity] = (process.env['WALKS'] || '1').split('-').map(Number);
const isLongRun = lastSeed < Infinity;

/** In milliseconds. All walks of a test have the first; of the simulated time, one walk has the second. */
const time = isLongRun ? Infinity : 25_000;
const longestWalk = 60 * 60_000;

/** For the tests. */
export const walkTimeout = isLongRun ? 24 * 60 * 60_000 : 60_000;

class TimeIsUp extends Error {}

let end = Infinity;
let waited = 0;

/** Lets the simulated time pass. Walks wait with nothing else, so that they end here. */
export async function wait(ms: number): Promise<void> {
  if (vi.getRealSystemTime() > end) throw new TimeIsUp();
  waited += ms;
  if (waited > longestWalk) throw new Error('What it waits for never comes');
  await vi.advanceTimersByTimeAsync(ms);
}

/**
 * One walk for each seed. On a busy machine the time is up before the last one, which is no fault. Answers how many
 * there were.
 */
export async function walkAll(usualWalks: number, walk: (seed: number) => Promise<void>): Promise<number> {
  const walks = isLongRun ? lastSeed - firstSeed + 1 : usualWalks;
  const failures: string[] = [];
  end = vi.getRealSystemTime() + time;
  let walked = 0;
  let isTimeUp = false;
  while (walked < walks && !isTimeUp) {
    waited = 0;
    const error = await walk(firstSeed + walked).then(
      () => null,
      (reason: Error) => reason,
    );
    Tab.closeAll();
    isTimeUp = error instanceof TimeIsUp;
    if (!isTimeUp) walked++;
    if (error && !isTimeUp) {
      failures.push(`seed ${firstSeed + walked - 1}: ${String(error.stack).slice(0, 700)}`);
      if (isLongRun) console.info(failures.at(-1));
    }
  }
  if (walked < walks) console.info(`The time was up after ${walked} of ${walks} walks.`);
  expect(failures).toEqual([]);
  return walked;
}
