import ts from 'typescript';

/** The files with their types. Some may be handed over as text, and need not exist. */
export function readProgram(files: readonly string[], texts?: ReadonlyMap<string, string>): ts.Program {
  const { config } = ts.readConfigFile('tsconfig.json', (path) => ts.sys.readFile(path));
  const { options } = ts.parseJsonConfigFileContent(config, ts.sys, '.');
  const host = ts.createCompilerHost(options);
  const readSource = host.getSourceFile;
  host.getSourceFile = (file, target) => {
    const text = texts?.get(file);
    return text === undefined ? readSource(file, target) : ts.createSourceFile(file, text, target);
  };
  return ts.createProgram(files, { ...options, types: [] }, host);
}
