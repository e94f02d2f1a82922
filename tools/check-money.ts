import { globSync, readFileSync } from 'node:fs';

/** There is one place that writes money, and knows who may see it. The table shows a price file as it was uploaded. */
const exempt = ['ui/pipes/', 'distributor/prices/price-table'];
const way = 'amounts of money go through `currencyFormat`, which knows who may see them';

const refusals: [pattern: RegExp, reason: string][] = [
  [/['"][^'"]*ui\/pipes\/money['"]/, way],
  [/\b(?:CurrencyPipe|formatCurrency)\b|\|\s*currency\b/, way],
  [/NumberFormat\([^)]*currency|style:\s*['"]currency['"]/, way],
  [/currencySymbol\}\s*\$\{|currencySymbol\s*\+/, way],
  // A field of a record as the server sends it, without a pipe.
  [/\{\{[^}|()]*\.(?:\w*(?:Price|Total|Amount|Deposit)|price|total|amount)\s*\}\}/, way],
];

function findBreaches(files: Record<string, string>): string[] {
  return Object.entries(files).flatMap(([file, code]) => {
    if (file.endsWith('.spec.ts') || exempt.some((place) => file.startsWith(place))) return [];
    return refusals.flatMap(([pattern, reason]) => {
      const found = pattern.exec(code)?.[0];
      return found ? [`src/app/${file}: ${found.trim()}: ${reason}`] : [];
    });
  });
}

/** Every probe must be refused; else the check has stopped working. */
const probes: Record<string, string>[] = [
  { 'orders/a.ts': "import { writeMoney } from '#app/ui/pipes/money';" },
  { 'orders/a.ts': "import { CurrencyPipe } from '@angular/common';" },
  { 'orders/a.html': "<b>{{ sum() | currency: 'CZK' }}</b>" },
  { 'orders/a.ts': "new Intl.NumberFormat('cs', { style: 'currency' })" },
  { 'orders/a.ts': "amount.toLocaleString('cs', { style: 'currency' })" },
  { 'orders/a.ts': 'const text = `${format.currencySymbol}${sum}`;' },
  { 'orders/a.html': '<b>{{ order.total }}</b>' },
  { 'orders/a.ts': 'template: `<b>{{ line.placedPrice }}</b>`' },
];

/** Nobody sees prices who may not, also on a page that is written tomorrow. */
export function checkMoney(): string[] {
  const deaf = probes.filter((files) => !findBreaches(files).length);
  const files = globSync('src/app/**/*.{ts,html}').map((path) => [
    path.slice('src/app/'.length),
    readFileSync(path, 'utf8'),
  ]);
  return [
    ...deaf.map((files) => `the money check no longer refuses ${JSON.stringify(files)}`),
    ...findBreaches(Object.fromEntries(files) as Record<string, string>),
  ];
}
