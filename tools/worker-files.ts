import { spawnSync } from 'node:child_process';
import { relative } from 'node:path';

/** The background worker compares what it fetches with this list of checksums, so it follows every change of a file. */
export function listFilesForWorker(folder: string): void {
  const { status } = spawnSync('ngsw-config', [relative('.', folder), 'ngsw-config.json'], {
    stdio: 'inherit',
  });
  if (status !== 0) throw new Error(`The files in ${folder} could not be listed for the background worker.`);
}
