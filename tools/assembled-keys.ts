/*
 * Finds the keys that code puts together from pieces, in two ways. The first matches patterns in
 * the text of a single source and needs no types. The second builds a TypeScript program from many
 * sources, collects their templates and calls in one walk, and then fills each template with the
 * values that its variables can hold.
 */
import ts from 'typescript';
import { readProgram } from './program.ts';

/** Keys that templates put together. One that ends in a dot or hyphen has more behind it. */
export function keysInTemplates(code: string): string[] {
  // With const base = 'orders.', both `${base}open` and base + 'open' give 'orders.open', while
  // `${base}state-${x}` gives 'orders.state-'.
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
  ];
}

const all = (code: string, pattern: RegExp): string[][] =>
  [...code.matchAll(pattern)].map(([, ...groups]) => groups);

/** Texts with variables, by file, as far as types or the calls of a function tell what these hold. */
export function textsWithVariables(codes: ReadonlyMap<string, string>): [file: string, text: string][] {
  const files = [...codes.keys()].filter((file) => file.endsWith('.ts'));
  const program = readProgram(files, codes);
  const checker = program.getTypeChecker();
  const calls = new Map<string, ts.CallExpression[]>();
  const templates: [file: string, template: ts.TemplateExpression][] = [];
  const look = (file: string, node: ts.Node): void => {
    // Takes `orders.${state}` and `${key}.title`, but not `Hello ${name}`.
    if (ts.isTemplateExpression(node) && /^([\w-]+\.|$)/.test(node.head.text)) templates.push([file, node]);
    if (ts.isCallExpression(node)) {
      const called = node.expression;
      const name = (ts.isPropertyAccessExpression(called) ? called.name : called).getText();
      // Calls are filed under the bare name, so save() and cart.save() share an entry until their
      // signatures are compared.
      calls.set(name, [...(calls.get(name) ?? []), node]);
    }
    node.forEachChild((child) => look(file, child));
  };
  for (const file of files) program.getSourceFile(file)?.forEachChild((node) => look(file, node));

  const literalsOf = (expression: ts.Expression): string[] => {
    const type = checker.getTypeAtLocation(expression);
    const types = type.isUnion() ? type.types : [type];
    // A single member that is no string literal, as in plain string, leaves nothing.
    return types.every((one) => one.isStringLiteral()) ? types.map(({ value }) => value) : [];
  };
  /** Of `['all', 'paid'].map(…)`. */
  const entriesOf = ({ expression: called }: ts.CallExpression): string[] =>
    ts.isPropertyAccessExpression(called) && ts.isArrayLiteralExpression(called.expression)
      ? called.expression.elements.flatMap(literalsOf)
      : [];
  /** What the callers of a function hand over for a parameter. */
  const argumentsFor = (expression: ts.Expression): string[] => {
    const parameter = checker.getSymbolAtLocation(expression)?.valueDeclaration;
    if (!parameter || !ts.isParameter(parameter)) return [];
    const { parent } = parameter;
    // An arrow function has no name of its own, so that of the variable it is assigned to counts.
    const named = (ts.isArrowFunction(parent) ? parent.parent : parent) as ts.Declaration;
    if (ts.isArrowFunction(parent) && ts.isCallExpression(parent.parent)) return entriesOf(parent.parent);
    return (calls.get(ts.getNameOfDeclaration(named)?.getText() ?? '') ?? [])
      .filter((call) => checker.getResolvedSignature(call)?.declaration === parent)
      .map((call) => call.arguments[parent.parameters.indexOf(parameter)])
      .flatMap((argument) => (argument ? literalsOf(argument) : []));
  };
  return templates.flatMap(([file, { head, templateSpans }]) => {
    let texts = [head.text];
    for (const { expression, literal } of templateSpans) {
      const literals = literalsOf(expression);
      const values = literals.length ? literals : argumentsFor(expression);
      // Values multiply: two for one variable and three for the next make six texts. A variable
      // without known values empties the list, which drops the whole template.
      texts = texts.flatMap((text) => values.map((value) => text + value + literal.text));
    }
    return texts.map((text): [string, string] => [file, text]);
  });
}
