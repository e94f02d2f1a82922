import { existsSync, globSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

/** Makes a folder hold these files and no others. */
export function writeFolder(folder: string, files: ReadonlyMap<string, string>): void {
  for (const file of globSync('**/*.*', { cwd: folder })) {
    if (!files.has(file)) rmSync(join(folder, file));
  }
  for (const [file, content] of files) writeChanged(join(folder, file), content);
}

/** Another task may be reading the file, so what has not changed stays untouched. */
export function writeChanged(path: string, content: string): void {
  if (existsSync(path) && readFileSync(path, 'utf8') === content) return;
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, content);
}
