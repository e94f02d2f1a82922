export interface FaqItem {
  /** Code of the item's language; the server sends all languages together. */
  language: string;
  question: string;
  /** HTML. */
  answer: string;
}
