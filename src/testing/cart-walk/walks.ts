import { Tab } from './tab';

// Seeds to walk in place of the few of each test run, however long it takes:
// WALKS=1-1000 npm run unit -- --include '**/random-*.spec.ts'
// WALKS=90,234 walks these two.
const chosenSeeds = (process.env['WALKS'] ?? '')
  .split(',')
  .filter(Boolean)
  .flatMap((range) => {
    const [first = 1, last = first] = range.split('-').map(Number);
    return Array.from({ length: last - first + 1 }, (_, index) => first + index);
  });
const isLongRun = chosenSeeds.length > 0;

/** What all walks of a test may take, in milliseconds. */
const time = isLongRun ? Infinity : 25_000;
/** What a single walk may take of the simulated time. */
const longestWalk = 2 * 60 * 60_000;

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
  const seeds = isLongRun ? chosenSeeds : Array.from({ length: usualWalks }, (_, index) => index + 1);
  const failures: string[] = [];
  end = vi.getRealSystemTime() + time;
  let walked = 0;
  for (const seed of seeds) {
    waited = 0;
    const error = await walk(seed).then(
      () => null,
      (reason: Error) => reason,
    );
    Tab.closeAll();
    // Timers and mocks hold on to the pages of a walk.
    vi.clearAllTimers();
    vi.clearAllMocks();
    if (error instanceof TimeIsUp) break;
    walked++;
    if (!error) continue;
    failures.push(`seed ${seed}: ${String(error.stack).slice(0, 700)}`);
    if (isLongRun) console.info(failures.at(-1));
  }
  // The tests of other files wait here too, and not by this clock.
  end = Infinity;
  waited = 0;
  if (walked < seeds.length) console.info(`The time was up after ${walked} of ${seeds.length} walks.`);
  expect(failures).toEqual([]);
  return walked;
}
