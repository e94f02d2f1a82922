import { readFileSync, writeFileSync } from 'node:fs';
import { Linter } from 'eslint';

/** A statement of a script, or one of the variables that a statement declares. */
interface Piece {
  text: string;
  range: [number, number];
  /** It does more than to declare something, so it must run where it stands. */
  isStep: boolean;
  /** The names that it reads or changes. */
  uses: Set<string>;
  needs: Set<Piece>;
}

/**
 * The bundler keeps each file whole, and the framework's files are large: all that any page uses of them would load
 * before the first screen. This moves what only later scripts use into a script of its own.
 */
export function putOffLateCode(folder: string, script: string, lateScript: string, users: string[]): void {
  const { pieces, homes, exported } = takeApart(readFileSync(`${folder}/${script}`, 'utf8'));
  const first = new Set(pieces.filter(({ isStep }) => isStep));
  for (const piece of first) for (const needed of piece.needs) first.add(needed);

  const late = pieces.filter((piece) => !first.has(piece));
  const lateNames = new Set([...homes].filter(([, home]) => !first.has(home)).map(([name]) => name));
  const isLate = (name = '') => lateNames.has(name);
  const shared = new Set(late.flatMap(({ uses }) => [...uses].filter((name) => !isLate(name))));
  const known = new Set(exported.values());
  for (const name of shared) if (!known.has(name)) exported.set(`_${name}`, name);
  const namesOf = (isWanted: (name: string) => boolean) =>
    [...exported].filter(([, name]) => isWanted(name)).map(([alias, name]) => `${name} as ${alias}`);

  const textOf = (some: Piece[]) => some.map(({ text }) => text).join('\n');
  writeFileSync(
    `${folder}/${script}`,
    `${textOf(pieces.filter((piece) => first.has(piece)))}
export{${namesOf((name) => !isLate(name)).join()}};`,
  );
  const imported = [...exported].filter(([, name]) => shared.delete(name));
  writeFileSync(
    `${folder}/${lateScript}`,
    `import{${imported.map(([alias, name]) => `${alias} as ${name}`).join()}}from"./${script}";
${textOf(late)}
export{${namesOf(isLate).join()}};`,
  );
  const isFromLate = (specifier: string) => isLate(exported.get(specifier.split(' as ')[0] ?? ''));
  for (const user of users) {
    const code = readFileSync(`${folder}/${user}`, 'utf8');
    const divided = code.replaceAll(
      /(import|export) ?\{([^}]*)\} ?from ?"\.\/([^"]+)"/g,
      (statement, verb: string, names: string, from: string) => {
        if (from !== script) return statement;
        const specifiers = names.split(',');
        return `${verb}{${specifiers.filter((name) => !isFromLate(name)).join()}}from"./${script}";
${verb}{${specifiers.filter(isFromLate).join()}}from"./${lateScript}"`;
      },
    );
    writeFileSync(`${folder}/${user}`, divided);
  }
}

function takeApart(code: string) {
  const linter = new Linter();
  linter.verify(code, { languageOptions: { sourceType: 'module' } });
  const { ast, scopeManager } = linter.getSourceCode();
  const pieces: Piece[] = [];
  const exported = new Map<string, string>();
  const add = (range: Piece['range'] = [0, 0], isStep: boolean, keyword = '') =>
    pieces.push({
      text: `${keyword}${code.slice(...range)};`,
      range,
      isStep,
      uses: new Set(),
      needs: new Set(),
    });
  for (const node of ast.body) {
    if (node.type === 'ExportNamedDeclaration') {
      for (const { exported: alias, local } of node.specifiers) {
        if (alias.type === 'Identifier' && local.type === 'Identifier') exported.set(alias.name, local.name);
      }
    } else if (node.type === 'VariableDeclaration') {
      for (const { range } of node.declarations) add(range, false, `${node.kind} `);
    } else add(node.range, node.type !== 'FunctionDeclaration' && node.type !== 'ClassDeclaration');
  }

  const pieceAt = ([position]: Piece['range'] = [-1, 0]) =>
    pieces.find(({ range: [start, end] }) => start <= position && position < end);
  const homes = new Map<string, Piece>();
  for (const { name, defs, references } of scopeManager?.globalScope?.childScopes[0]?.variables ?? []) {
    const home = pieceAt(defs[0]?.name.range);
    if (!home) throw new Error(`Nothing declares ${name}.`);
    homes.set(name, home);
    for (const reference of references) {
      const user = pieceAt(reference.identifier.range);
      user?.uses.add(name);
      user?.needs.add(home);
      // Only the script that declares a variable may change it.
      if (user && reference.isWrite()) home.needs.add(user);
    }
  }
  return { pieces, homes, exported };
}
