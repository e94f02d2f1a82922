// The door to every task. Plain JavaScript without dependencies: it runs on the machine's own Node, installs
// what is missing, and hands over to the Node version that the project brings along.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));
const node = `${root}node_modules/node/bin/node`;
const [task, ...options] = process.argv.slice(2);

/** npm keeps a copy of the lock file inside node_modules; its list of packages tells what is installed. */
function isInstalled() {
  if (!existsSync(node)) return false;
  const packages = (file) => JSON.parse(readFileSync(root + file, 'utf8')).packages;
  const installed = packages('node_modules/.package-lock.json');
  return Object.entries(packages('package-lock.json')).every(
    ([path, wanted]) => path === '' || wanted.optional || installed[path]?.version === wanted.version,
  );
}

function run(command, args) {
  const { status, error } = spawnSync(command, args, { cwd: root, stdio: 'inherit' });
  if (error) console.error(error.message);
  return status ?? 1;
}

if (!isInstalled()) {
  console.log('Installing packages …');
  if (run('npm', ['ci', '--no-fund', '--no-audit', '--loglevel=error']) !== 0) {
    console.error('npm ci failed. Is the npm registry within reach?');
    process.exit(1);
  }
}
process.env['STARTED_BY'] = String(process.ppid);
process.exit(run(node, [`${root}tools/tasks.ts`, task, ...options]));
