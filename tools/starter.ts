/** Ended from outside, npm takes along nothing but its own child, which `tools/run.mjs` names here. */
export function endWithStarter(end: () => void): void {
  const starter = Number(process.env['STARTED_BY']);
  if (starter) setInterval(() => isRunning(starter) || end(), 500).unref();
}

function isRunning(pid: number): boolean {
  try {
    return process.kill(pid, 0);
  } catch {
    return false;
  }
}
