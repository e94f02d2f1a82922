/** What a file asks for by a key that it puts together. A beginning that ends in a dot or hyphen has more behind it. */
export function assembledKeys(code: string, helpers: ReadonlyMap<string, string>): string[] {
  const beginnings = all(code, /(?:const|let|readonly)\s+(\w+)\s*=\s*['"`]([\w.-]+\.)['"`]/g);
  return [
    ...beginnings.flatMap(([name, beginning]) =>
      all(code, new RegExp(`(?:\\$\\{${name}\\}([\\w.-]+)[\`$]|\\b${name} \\+ '([\\w.-]+)')`, 'g')).map(
        ([inText, added]) => beginning + (inText ?? added ?? ''),
      ),
    ),
    ...all(code, /'([\w.-]+\.)'\s*\+\s*\([^'"`;]*\?\s*'([\w.-]+)'\s*:\s*'([\w.-]+)'\s*\)(?!\s*\+)/g).flatMap(
      ([beginning, one, other]) => [`${beginning}${one}`, `${beginning}${other}`],
    ),
    ...[...helpers].flatMap(([name, beginning]) =>
      all(code, new RegExp(`(?<![.\\w])${name}\\('([\\w.-]+)'`, 'g')).map(([added]) => beginning + added),
    ),
  ];
}

/** Functions that put their first parameter behind a beginning, as `crumb('orders')` does, by name. */
export function keyHelpers(code: string): Map<string, string> {
  const found = all(code, /const (\w+) = \((\w+): string[^)]*\)[^=;]*=>[^;`]*`([\w-]+\.[\w.-]*)\$\{\2\}`/g);
  return new Map(found.map(([name = '', , beginning = '']) => [name, beginning]));
}

/** Whoever names a helper in an import may call it. */
export const importsFrom = (code: string): Set<string> =>
  new Set(
    all(code, /import (?:type )?\{([^}]*)\} from '\.{1,2}\//g).flatMap(([names = '']) =>
      names.split(',').map((name) => name.trim()),
    ),
  );

const all = (code: string, pattern: RegExp): string[][] =>
  [...code.matchAll(pattern)].map(([, ...groups]) => groups);
