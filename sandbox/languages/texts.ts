import type { czech } from './cs.ts';

/** What the demo contents say, in English. */
export type Text = keyof typeof czech;
/** By the English text, which shows where a language has none. */
export type Texts = Partial<Record<Text, string | null>>;
