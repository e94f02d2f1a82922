import type { czech } from './cs.ts';

/** What the demo contents say, by the English text. */
export type Texts = Record<keyof typeof czech, string>;
export type Text = keyof Texts;
