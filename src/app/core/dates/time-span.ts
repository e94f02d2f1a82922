const forms = [
  /^(?:(\d+)\.)?(\d+):(\d+)(?::([\d.]+))?$/,
  /^P(?:(\d+)D)?(?:T(?:(\d+)H)?(?:(\d+)M)?(?:([\d.]+)S)?)?$/,
];

/** The server writes spans as "1.02:03:04" or "P1DT2H3M4S"; a number counts milliseconds. */
export function secondsOf(span: string | number = 0): number {
  if (!Number.isNaN(Number(span))) return Number(span) / 1000;
  const [, ...parts] = forms.map((form) => form.exec(String(span))).find(Boolean) ?? [];
  return parts.reduce((sum, part, index) => sum * ([1, 24, 60, 60][index] ?? 1) + Number(part ?? 0), 0);
}
