/*
 * Runs one task, chosen by the first argument from the table at the end, and hands it the
 * remaining arguments. Tasks call the project's tools in this process or start commands as
 * children, and a failure ends the process with a code other than zero. Those that need generated
 * files call `prepare` first, which does its work once and tells child processes so through the
 * environment. `build` is a fixed chain of steps on the output folder, which the browser tests,
 * the countries and the benchmark build on.
 */
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { cpSync, existsSync, rmSync } from 'node:fs';
import { connect } from 'node:net';
import { text } from 'node:stream/consumers';
import { setTimeout } from 'node:timers/promises';
import { parseArgs } from 'node:util';
import { type ConfigurationName, configurationNames } from '#app/core/config/configuration-names';
import { rulesIn } from '#app/core/country/country-rules';
import { languages } from '#app/core/language/written-languages';
import { findBrowser } from './browser.ts';
import { providerPort } from '../sandbox/payments/provider.ts';
import { checkBudget } from './budget.ts';
import { checkBorders } from './check-borders.ts';
import { checkLanguages, checkTexts } from './check-texts.ts';
import { checkCountry, nameTheme } from './country.ts';
import { askEarly } from './early-requests.ts';
import { shortenFonts } from './fonts.ts';
import { printHeaders } from './headers.ts';
import { inlineIcons, makeIcons } from './icons.ts';
import { joinScripts } from './join-scripts.ts';
import { completeLicences } from './licences.ts';
import { joinLocalizations } from './localizations.ts';
import { explainFailedStart, nameRelease } from './release.ts';
import { endWithStarter } from './starter.ts';
import { writeReplyShapes } from './reply-shapes.ts';
import { listFilesForWorker } from './worker-files.ts';

const root = new URL('..', import.meta.url).pathname;
// Paths such as `dist` or `src/app` are relative throughout the tools, so they depend on this
// folder.
process.chdir(root);
// Children inherit this, so `node` is the project's own version, and `ng` or `tsc` are found
// without a path.
process.env['PATH'] = `${root}node_modules/node/bin:${root}node_modules/.bin:${process.env['PATH']}`;

/** Ends the whole run at the first command that fails. */
function run(command: string, ...args: string[]): void {
  const { status } = spawnSync(command, args, { stdio: 'inherit' });
  // The status is null when a signal ended the command or it could not start; that counts as a
  // failure too.
  if (status !== 0) process.exit(status ?? 1);
}

/**
 * Returns only if there are no problems, so callers may rely on what they had checked.
 */
function report(problems: string[]): void {
  if (!problems.length) return;
  console.error(problems.join('\n'));
  process.exit(1);
}

function prepare(): void {
  // Tasks that run side by side read what it writes.
  if (process.env['IS_PREPARED']) return;
  makeIcons();
  joinLocalizations();
  writeReplyShapes();
  // Set on the environment, not in a variable, so the tasks that `aside` starts skip the work as
  // well and don't rewrite files that others are reading.
  process.env['IS_PREPARED'] = 'yes';
}

/** Lists what is still to be translated, into all languages or those that are named. A release waits for it. */
function texts(...options: string[]): void {
  const { values, positionals } = parseArgs({
    args: options,
    options: { release: { type: 'boolean' } },
    allowPositionals: true,
  });
  const unknown = positionals.filter((code) => !languages.some((language) => language === code));
  report(unknown.map((code) => `${code} is none of ${languages.join(', ')} (written-languages.ts).`));
  prepare();
  const { problems, untranslated } = checkLanguages(...(positionals.length ? positionals : languages));
  console.log(untranslated.join('\n') || 'Nothing is left to translate.');
  // Without `--release`, missing translations are only listed, and the task still succeeds.
  if (values.release && untranslated.length) problems.push('A release needs these translations.');
  report(problems);
}

const lint = () => run('eslint', '.');

/** Says everything that is wrong, and first what it finds soon. */
async function check(): Promise<void> {
  console.log('Checking texts, borders, types, templates, format and rules, which takes a minute or two …');
  prepare();
  // The four commands start here and run on while the checks below work in this process, which is
  // why those can report first.
  const slowChecks = Promise.all([
    passes('Types', 'tsc', '-p', 'tsconfig.node.json'),
    passes('Templates', 'ngc', '-p', 'tsconfig.app.json', '--noEmit'),
    passes('Format', 'prettier', '--check', '--log-level', 'warn', '.'),
    passes('Rules', 'eslint', '.'),
  ]);
  const problems = [...checkTexts(), ...checkBorders(), ...configurationNames.flatMap(checkCountry)];
  if (problems.length) console.error(problems.join('\n'));
  const passed = await slowChecks;
  if (problems.length || passed.includes(false)) process.exit(1);
}

/**
 * Unlike `run`, it doesn't end the process, so each check gets its verdict. A command that cannot
 * start rejects instead of giving false.
 */
async function passes(what: string, command: string, ...args: string[]): Promise<boolean> {
  const [code] = (await once(spawn(command, args, { stdio: 'inherit' }), 'exit')) as [number | null];
  console.log(`${what}: ${code === 0 ? 'fine' : 'see above'}`);
  return code === 0;
}

function unit(...options: string[]): void {
  prepare();
  run('ng', 'test', '--no-watch', ...options);
}

/** `--country VN` builds for another country business than the usual one. */
async function build(...options: string[]): Promise<void> {
  const { values } = parseArgs({
    args: options,
    options: { country: { type: 'string', default: 'CZ' }, output: { type: 'string' } },
  });
  // Must stand before the cast below, which takes the name for a known configuration without
  // testing it.
  report(checkCountry(values.country));
  prepare();
  // The browser tests would take the old one for this build's.
  if (!values.output) rmSync('dist-all-pages', { recursive: true, force: true });
  const output = values.output ? ['--output-path', values.output] : [];
  const country = values.country as ConfigurationName;
  const constants = {
    BUILD_CONFIGURATION: country,
    BUILD_RULES: JSON.stringify(rulesIn(country)),
  };
  // `--define` takes an expression, so a text needs its quotes: `BUILD_CONFIGURATION="CZ"`. The
  // rules are JSON already and get quoted once more, so the client receives them as a text to
  // parse. No shell is in between that would strip the quotes.
  const defined = Object.entries(constants).flatMap(([name, value]) => [
    '--define',
    `${name}=${JSON.stringify(value)}`,
  ]);
  run('ng', 'build', ...defined, ...output);
  // Comes before the steps below, which look for the page and its files at the top of the folder.
  if (values.output) liftBrowserFolder(values.output);
  nameTheme(values.output ?? 'dist', values.country);
  nameRelease(values.output ?? 'dist', values.country);
  explainFailedStart(values.output ?? 'dist');
  inlineIcons(values.output ?? 'dist');
  report(completeLicences(values.output ?? 'dist'));
  await hasten(values.output ?? 'dist');
  // Stands last so that it sees the output after `hasten` has changed it.
  report(checkBudget(values.output ?? 'dist'));
}

/** Named on the command line, a folder gets the pages in a subfolder; the server expects them at its top. */
function liftBrowserFolder(output: string): void {
  cpSync(`${output}/browser`, output, { recursive: true });
  rmSync(`${output}/browser`, { recursive: true });
}

/** Lets the client start sooner, with few scripts and small fonts. */
async function hasten(output: string): Promise<void> {
  // The argument is awaited first, so the scripts are joined before `askEarly` begins. The list
  // for the worker comes last, when scripts and fonts have had their changes.
  askEarly(output, await joinScripts(output));
  await shortenFonts(output);
  listFilesForWorker(output);
}

/** The client with the pages that no country shows yet, for their browser tests. */
function buildAllPages(): void {
  prepare();
  run('ng', 'build', '--configuration', 'development,all-pages');
  inlineIcons('dist-all-pages');
}

async function e2e(...options: string[]): Promise<void> {
  findBrowser();
  // One that has failed leaves an empty folder.
  if (!existsSync('dist/index.html')) await build();
  const specs = options.filter((option) => option.includes('.spec'));
  // Without a named spec all of them run, the rare pages included. With `login.spec.ts` alone, the
  // second build is spared.
  const needsAllPages = !specs.length || specs.some((spec) => spec.includes('rare-pages'));
  if (needsAllPages && !existsSync('dist-all-pages/index.html')) buildAllPages();
  run('playwright', 'test', ...options);
}

/** Walks through the build of each country, or of those that are named. */
async function countries(...named: string[]): Promise<void> {
  findBrowser();
  // All names are checked before the first build, so a typing error in the last one doesn't show
  // up only after the others are built.
  report(named.flatMap(checkCountry));
  const names = named.length ? named : configurationNames;
  // One after another, each into its own folder, which leaves `dist` alone.
  for (const country of names) await build('--country', country, '--output', `dist-countries/${country}`);
  run(
    'playwright',
    'test',
    '--config',
    'e2e/countries.config.ts',
    ...names.map((name) => `--project=${name}`),
  );
}

async function test(): Promise<void> {
  findBrowser();
  await check();
  console.log('Testing the units, and building the client …');
  // Both builds start now and run beside the unit tests. `check` has already prepared the files,
  // so they don't do it again.
  const builds = ['build', 'all-pages'].map(aside);
  // Uses `passes` rather than `unit`, which would end the process at a failure before the builds
  // have had their say.
  const passed = [await passes('ng', 'test', '--no-watch')];
  for (const build of builds) {
    const { hasPassed, said } = await build;
    console.log(said);
    passed.push(hasPassed);
  }
  if (passed.includes(false)) process.exit(1);
  // Finds both builds in place, so it goes straight to the tests.
  await e2e();
}

/** Runs a task beside another one, and hands over what it said. */
async function aside(task: string): Promise<{ hasPassed: boolean; said: string }> {
  const child = spawn('node', ['tools/tasks.ts', task], { stdio: ['ignore', 'pipe', 'pipe'] });
  // Both streams are read while waiting for the end; a child whose pipe is full would stall and
  // never exit.
  const [out, errors, [code]] = await Promise.all([
    text(child.stdout),
    text(child.stderr),
    once(child, 'exit'),
  ]);
  return { hasPassed: code === 0, said: out + errors };
}

async function start(): Promise<void> {
  const [backend, client] = [4300, 4200];
  // Tested before anything starts. Otherwise the loop below could take a stranger's server on the
  // client's port for the client.
  for (const port of [backend, providerPort(backend), client]) {
    if (await isTaken(port)) report([`Port ${port} is taken. Stop what runs there, then try again.`]);
  }
  prepare();
  const children = [
    // Watched, it says what is wrong with it, and starts again after an edit.
    spawn('node', ['--watch', 'sandbox/main.ts', '--port', String(backend), '--language', 'en-US'], {
      stdio: ['ignore', 'ignore', 'inherit'],
    }),
    spawn('ng', ['serve', '--port', String(client), '--proxy-config', 'tools/proxy.json'], {
      stdio: ['inherit', 'ignore', 'inherit'],
    }),
  ];
  // Backend and client are of no use alone: when either exits, the other is ended too, and so is
  // this task.
  const end = () => {
    children.forEach((child) => child.kill());
    process.exit(1);
  };
  for (const child of children) child.on('exit', end);
  process.on('SIGTERM', end);
  endWithStarter(end);
  console.log('Building the client …');
  // Asks again every 200 ms until the port answers. Should the client's process exit before that,
  // `end` breaks off the waiting. Afterwards the two children keep this process alive.
  while (!(await isTaken(client))) await setTimeout(200);
  console.log(`
The client is at http://localhost:${client}
Sign in with the password Passw0rd! as
  customer, customer-one            a bar with two outlets, with one
  customer-blocked                  a bar that gets no deliveries
  distributor, sub-distributor, opco-distributor, sales-rep, van-sales
  migrated                          an account that has moved on
`);
}

/**
 * True once something accepts a connection, false on any error, such as a refusal. It serves both
 * to find a port occupied and to learn that the client is up.
 */
const isTaken = (port: number): Promise<boolean> =>
  new Promise((resolve) => {
    const probe = connect(port, 'localhost');
    probe.on('error', () => resolve(false));
    probe.on('connect', () => {
      // An open socket would keep the connection, and with it this process, alive.
      probe.destroy();
      resolve(true);
    });
  });

function gallery(): void {
  prepare();
  run('ng', 'serve', '--configuration', 'gallery', '--port', '4210');
}

const sandbox = (...options: string[]) => run('node', 'sandbox/main.ts', ...options);
async function bench(): Promise<void> {
  await build();
  run('ng', 'build', '--configuration', 'production,empty');
  run('node', 'tools/bench.ts');
}

/**
 * The keys are what is typed on the command line. `test` also starts `build` and `all-pages` by
 * these names, so renaming them here alone would break it.
 */
const tasks: Record<string, (...options: string[]) => void | Promise<void>> = {
  start,
  test,
  build,
  'all-pages': buildAllPages,
  sandbox,
  gallery,
  bench,
  headers: printHeaders,
  check,
  texts,
  unit,
  e2e,
  countries,
  lint,
};
const [name = '', ...options] = process.argv.slice(2);
const task = tasks[name];
if (!task) {
  console.error(`Unknown task "${name}". There are: ${Object.keys(tasks).join(', ')}.`);
  process.exit(1);
}
await task(...options);
