/*
 * Starts the sandbox from the command line: it reads the options, checks the country, looks for
 * that country's own client and listens on the port. An unknown country ends the process before
 * anything starts.
 */
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { configurationNames } from '#app/core/config/configuration-names';
import { checkCountry } from '../tools/country.ts';
import { endWithStarter } from '../tools/starter.ts';
import { startSandbox } from './server.ts';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '4300' },
    country: { type: 'string' },
    language: { type: 'string' },
  },
});

const country = configurationNames.find((name) => name === values.country);
if (values.country && !country) {
  console.error(checkCountry(values.country).join());
  process.exit(1);
}
/** The country's own build, where there is one: `npm run countries` makes them. */
const ownClient = join(import.meta.dirname, '../dist-countries', country ?? '');
/**
 * The check for country matters: without one, the path is dist-countries itself, which may well
 * exist but is no client.
 */
const client = country && existsSync(ownClient) ? ownClient : undefined;

endWithStarter(() => process.exit());

try {
  const { port } = await startSandbox(Number(values.port), {
    client,
    country,
    firstLanguage: values.language,
  });
  console.log(`listening on http://localhost:${port}`);
} catch (error) {
  const { code, port } = error as NodeJS.ErrnoException & { port?: number };
  // A taken port gets a plain hint; other errors are printed whole.
  console.error(code === 'EADDRINUSE' ? `Port ${port} is taken. Choose another one with --port N.` : error);
  process.exitCode = 1;
}
