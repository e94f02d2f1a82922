/*
 * Declares the one call that reads the questions and answers.
 */
import { get } from '#app/api/operation';
import type { FaqItem } from './types';

export const faqOperations = {
  getFaqItems: get<FaqItem[]>('/storefrontapi/kav/faq/items'),
};
