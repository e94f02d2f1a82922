/*
 * Asks the TypeScript checker for the reply types of the API's operations, and generates two
 * modules with the fields that a reply must bring. If the written files are older than their
 * sources, one program is read for both, and a separate ShapeWriter makes each file. While it
 * walks through the replies, the writer gathers a shape for each record type it meets. Only then
 * can it tell which shapes matter, drop the others, and print the rest as constants.
 */
import { existsSync, globSync, statSync, writeFileSync } from 'node:fs';
import ts from 'typescript';
import { readProgram } from './program.ts';

const target = 'src/app/api/reply-shapes.ts';
/** What the sign-in page needs of it, which loads no others. */
const firstTarget = 'src/app/api/first-reply-shapes.ts';
/**
 * Tested against the whole path, so `src/app/api/settings/operations.ts` goes into the first file.
 * The same test, negated, fills the other, so each client lands in exactly one of them.
 */
const firstClients = /\/(account|cms|devices|security|settings)\//;

/** Writes down what the types of the API's replies count on, since the browser no longer knows them. */
export function writeReplyShapes(): void {
  if (isWritten()) return;
  // Shapes are numbered in the order in which they are met. Sorting keeps the numbers the same
  // from one run to the next.
  const files = globSync('src/app/api/*/operations.ts').sort();
  const program = readProgram(files);
  const write = (path: string, clients: string[]) =>
    writeFileSync(path, new ShapeWriter(program.getTypeChecker()).write(clients.map(sourceIn(program))));
  write(
    firstTarget,
    files.filter((file) => firstClients.test(file)),
  );
  write(
    target,
    files.filter((file) => !firstClients.test(file)),
  );
}

/** Reading the types takes some seconds. */
function isWritten(): boolean {
  // Only the age of `target` is compared. It is written after `firstTarget`, so its time stands
  // for both, and this order must stay.
  if (!existsSync(target) || !existsSync(firstTarget)) return false;
  const { mtimeMs } = statSync(target);
  // This tool counts as a source too, so an edit here renews the files. The pattern reaches only
  // into subfolders, so the generated files, which lie directly in `api`, are not their own
  // sources.
  const sources = ['tools/reply-shapes.ts', ...globSync('src/app/api/*/*.ts')];
  return sources.every((file) => statSync(file).mtimeMs < mtimeMs);
}

const sourceIn = (program: ts.Program) => (file: string) => {
  const source = program.getSourceFile(file);
  if (!source) throw new Error(`${file} cannot be read`);
  return source;
};

interface Parts {
  /** Names of the fields that must be there. */
  texts: string[];
  lists: string[];
  records: string[];
  /** Fields whose null says something of its own. */
  nulls: string[];
  /** Fields with records, or lists of them, by the name of their shape. */
  parts: Record<string, string>;
}

class ShapeWriter {
  private readonly checker: ts.TypeChecker;
  /**
   * Keyed by the identity of the type, so a record used by several fields gets one shape.
   */
  private readonly names = new Map<ts.Type, string>();
  private readonly shapes = new Map<string, Parts>();

  constructor(checker: ts.TypeChecker) {
    this.checker = checker;
  }

  write(sources: ts.SourceFile[]): string {
    // Must come before `findNeeded`, since reading the replies is what fills `shapes`.
    const replies = sources.flatMap((source) => this.exportsOf(source)).map((one) => this.repliesOf(one));
    const needed = this.findNeeded();
    const written = [...this.shapes]
      .filter(([name]) => needed.has(name))
      .map(([name, shape]) => `const ${name}: Shape = ${textOf(shape, needed)};`);
    const clients = replies.map(
      ([name, shape]) => `export const ${name}: Replies = ${textOf(shape, needed)};`,
    );
    return [
      '// Made by tools/reply-shapes.ts from the types of the operations.',
      "import type { Replies, Shape } from './complete-reply';",
      ...written,
      ...clients,
      '',
    ].join('\n');
  }

  private exportsOf(source: ts.SourceFile): ts.Symbol[] {
    const module = this.checker.getSymbolAtLocation(source);
    const exported = module ? this.checker.getExportsOfModule(module) : [];
    return exported.filter(({ name }) => name.endsWith('Operations'));
  }

  /** The replies of a client, as if they were the fields of one record. Some are rightly nothing. */
  private repliesOf(operations: ts.Symbol): [name: string, shape: Parts & { verdicts: string[] }] {
    const calls = this.checker.getPropertiesOfType(this.checker.getTypeOfSymbol(operations));
    const fields = calls.flatMap((call): [string, ts.Type][] => {
      const reply = this.checker.getPropertyOfType(this.checker.getTypeOfSymbol(call), 'replyType');
      // Without null and undefined, a reply that may be nothing is sorted by its content, not
      // listed under `nulls`.
      const type = reply && this.checker.getNonNullableType(this.checker.getTypeOfSymbol(reply));
      return type ? [[call.name, type]] : [];
    });
    const verdicts = fields.filter(([, type]) =>
      ['succeeded', 'isSuccess', 'errors'].some((name) => type.getProperty(name)),
    );
    // A reply that is a record is left out of `records`, but its shape is still followed through
    // `parts`.
    const shape = { ...this.partsOf(fields), records: [], verdicts: verdicts.map(([name]) => name) };
    return [operations.name.replace(/Operations$/, 'Replies'), shape];
  }

  private partsOf(fields: [name: string, type: ts.Type][]): Parts {
    const shape: Parts = { texts: [], lists: [], records: [], nulls: [], parts: {} };
    for (const [name, type] of fields) {
      const content = this.checker.getNonNullableType(type);
      // An optional field is not listed as required, yet the records inside it still get their
      // shape below.
      if (!canBe(type, ts.TypeFlags.Undefined)) this.listIn(shape, name, type, content);
      const part = this.shapeOf(this.itemOf(content));
      if (part) shape.parts[name] = part;
    }
    return shape;
  }

  private listIn(shape: Parts, name: string, type: ts.Type, content: ts.Type): void {
    // The first match wins: `string | null` and `number` go to `nulls`, `string[]` to `lists`,
    // `string` to `texts`. A boolean or a union of literal strings goes nowhere.
    if (canBe(type, ts.TypeFlags.Null) || canBe(type, ts.TypeFlags.NumberLike)) shape.nulls.push(name);
    else if (this.checker.isArrayType(content)) shape.lists.push(name);
    else if (content.flags & ts.TypeFlags.String) shape.texts.push(name);
    else if (isRecord(content)) shape.records.push(name);
  }

  /**
   * Unwraps nested lists down to what they hold: `Order[][]` gives `Order`, and a type that is no
   * list comes back as it is.
   */
  private itemOf(type: ts.Type): ts.Type {
    const [item] = this.checker.isArrayType(type)
      ? this.checker.getTypeArguments(type as ts.TypeReference)
      : [];
    return item ? this.itemOf(this.checker.getNonNullableType(item)) : type;
  }

  private shapeOf(type: ts.Type): string | undefined {
    if (!isRecord(type)) return undefined;
    const known = this.names.get(type);
    if (known) return known;
    const name = `shape${this.names.size}`;
    // Named before its fields are read, so a type that leads back to itself finds its name here
    // instead of recursing without end.
    this.names.set(type, name);
    const fields = this.checker.getPropertiesOfType(type);
    this.shapes.set(
      name,
      this.partsOf(fields.map((field) => [field.name, this.checker.getTypeOfSymbol(field)])),
    );
    return name;
  }

  /** Most types count on nothing, and lead to none that does. */
  private findNeeded(): Set<string> {
    const needed = new Set<string>();
    let before = -1;
    // Repeats until a pass adds nothing. If shape0 has only a part of shape1, and shape1 has
    // texts, both are needed; a circle may take more than one pass to settle. Starting at -1 lets
    // the first pass run while the set is still empty.
    while (needed.size > before) {
      before = needed.size;
      for (const [name, { parts, ...counted }] of this.shapes) {
        const leadsOn = Object.values(parts).some((part) => needed.has(part));
        if (leadsOn || Object.values(counted).flat().length > 0) needed.add(name);
      }
    }
    return needed;
  }
}

const canBe = (type: ts.Type, flag: ts.TypeFlags): boolean =>
  type.isUnion() ? type.types.some((one) => canBe(one, flag)) : (type.flags & flag) > 0;

/** What also exists while the client runs is the browser's own, such as a file. */
function isRecord(type: ts.Type): boolean {
  // Interfaces and type literals exist only as types. `File` is also declared as a variable, and
  // so are arrays, so neither counts as a record.
  const isOfBrowser = ((type.symbol as ts.Symbol | undefined)?.flags ?? 0) & ts.SymbolFlags.Value;
  return (type.flags & ts.TypeFlags.Object) > 0 && !isOfBrowser;
}

/**
 * Empty kinds are left out, and so are parts whose shape is not needed, because no constant is
 * written for those. A result may read `{ texts: ["name"], parts: { "owner": () => shape1 } }`;
 * the function delays the lookup, so a constant can name one that is declared further down.
 */
function textOf({ parts, ...counted }: Parts, needed: Set<string>): string {
  const named = Object.entries(counted).filter(([, names]) => names.length);
  const led = Object.entries(parts).filter(([, part]) => needed.has(part));
  // Types name each other in circles.
  const ways = led.map(([name, part]) => `${JSON.stringify(name)}: () => ${part}`);
  return `{ ${[
    ...named.map(([kind, names]) => `${kind}: ${JSON.stringify(names)}`),
    ...(ways.length ? [`parts: { ${ways.join(', ')} }`] : []),
  ].join(', ')} }`;
}
