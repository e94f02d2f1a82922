import { faqOperations } from '#app/api/faq/operations';
import type { FaqItem } from '#app/api/faq/types';
import { type ApiRoute, onPublic } from '../routes.ts';

const questions: Record<string, [question: string, answer: string][]> = {
  'en-US': [
    ['When will my order arrive?', '<p>On the day that you choose at checkout.</p>'],
    [
      'Can I still change an order?',
      '<p>Yes, until the depot has packed it. Open it under <b>Orders</b>.</p>',
    ],
    ['How do I return empties?', '<p>Add them to your next order. The driver takes them along.</p>'],
  ],
  'cs-CZ': [
    ['Kdy objednávka dorazí?', '<p>V den, který zvolíte při dokončení objednávky.</p>'],
    [
      'Mohu objednávku ještě změnit?',
      '<p>Ano, dokud ji sklad nezabalí. Otevřete ji v <b>Objednávkách</b>.</p>',
    ],
    ['Jak vrátím obaly?', '<p>Přidejte je k další objednávce. Řidič je odveze.</p>'],
  ],
  'ar-EG': [
    ['متى يصل طلبي؟', '<p>في اليوم الذي تختاره عند إتمام الطلب.</p>'],
    ['هل يمكنني تعديل الطلب؟', '<p>نعم، قبل أن يجهزه المستودع. افتحه من <b>الطلبات</b>.</p>'],
    ['كيف أعيد العبوات الفارغة؟', '<p>أضفها إلى طلبك التالي وسيأخذها السائق.</p>'],
  ],
};

const items: FaqItem[] = Object.entries(questions).flatMap(([language, entries]) =>
  entries.map(([question, answer]) => ({ language, question, answer })),
);

export const faqRoutes: ApiRoute[] = [onPublic(faqOperations.getFaqItems, () => items)];
