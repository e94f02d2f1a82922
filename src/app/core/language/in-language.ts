/** What the server has written in a language, or in the same as it is spoken elsewhere; else the first that there is. */
export function inLanguage<Written extends { language: string }>(
  sets: readonly Written[],
  code = '',
): Written | undefined {
  const [spoken = ''] = code.split('-');
  return (
    sets.find(({ language }) => language === code) ??
    sets.find(({ language }) => spoken && language.split('-')[0] === spoken) ??
    sets[0]
  );
}
