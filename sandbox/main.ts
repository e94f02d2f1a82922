import { parseArgs } from 'node:util';
import { startSandbox } from './server.ts';

const { values } = parseArgs({
  options: { port: { type: 'string', default: '4300' }, language: { type: 'string' } },
});

/** Ended from outside, npm takes along nothing but its own child, which `tools/run.mjs` names here. */
const starter = Number(process.env['STARTED_BY']);
if (starter) setInterval(() => isRunning(starter) || process.exit(), 500).unref();

function isRunning(pid: number): boolean {
  try {
    return process.kill(pid, 0);
  } catch {
    return false;
  }
}

try {
  const { port } = await startSandbox(Number(values.port), { firstLanguage: values.language });
  console.log(`listening on http://localhost:${port}`);
} catch (error) {
  const { code, port } = error as NodeJS.ErrnoException & { port?: number };
  console.error(code === 'EADDRINUSE' ? `Port ${port} is taken. Choose another one with --port N.` : error);
  process.exitCode = 1;
}
