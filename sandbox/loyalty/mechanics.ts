import type { RedemptionMechanic } from '#app/api/loyalty/types';

/** As the content system sends them, some with more than they should hold. */
export const redemptionMechanics: RedemptionMechanic[] = [
  {
    title: 'How do I earn points?',
    htmlContent:
      '<p>With every delivered order. <b>Ten crates make a hundred points.</b></p><script>alert(1)</script>',
  },
  { title: 'When do I get them?', htmlContent: '<p>On the day after the delivery.</p>' },
  { title: 'What are they worth?', htmlContent: '<p>The rewards shop says what each reward costs.</p>' },
  {
    title: 'Do they expire?',
    htmlContent: '<p>At the end of the year after the one you earned them in.</p>',
  },
  { title: 'What is a tier?', htmlContent: '<ul><li>Bronze</li><li>Silver</li><li>Gold</li></ul>' },
  { title: 'How do I reach the next one?', htmlContent: '<p>With the points of one year.</p>' },
  { title: 'Can I give points to another outlet?', htmlContent: '<p>No, they belong to yours.</p>' },
];
