import { Tab } from './tab';

/** In milliseconds. All walks of a test have the first; of the simulated time, one walk has the second. */
const time = 25_000;
const longestWalk = 60 * 60_000;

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
export async function walkAll(walks: number, walk: (seed: number) => Promise<void>): Promise<number> {
  const failures: string[] = [];
  end = vi.getRealSystemTime() + time;
  let walked = 0;
  let isTimeUp = false;
  while (walked < walks && !isTimeUp) {
    waited = 0;
    const error = await walk(walked + 1).then(
      () => null,
      (reason: Error) => reason,
    );
    Tab.closeAll();
    isTimeUp = error instanceof TimeIsUp;
    if (!isTimeUp) walked++;
    if (error && !isTimeUp) failures.push(`seed ${walked}: ${String(error.stack).slice(0, 700)}`);
  }
  if (walked < walks) console.info(`The time was up after ${walked} of ${walks} walks.`);
  expect(failures).toEqual([]);
  return walked;
}
