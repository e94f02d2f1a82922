/*
 * Writes the questions and answers about loyalty points as titles with HTML, in the language of
 * the say that it gets. The English text is the key to each translation, markup included, so a
 * changed word here needs the same change in the language tables.
 */
import type { RedemptionMechanic } from '#app/api/loyalty/types';
import type { Say } from '../languages/index.ts';
import type { Text } from '../languages/texts.ts';

const tiers = ['Bronze', 'Silver', 'Gold'] as const satisfies Text[];

/** As the content system sends them, some with more than they should hold. */
export function redemptionMechanics(say: Say): RedemptionMechanic[] {
  // For plain answers of one paragraph; those with a list or other markup are written out below.
  const answer = (title: Text, text: Text): RedemptionMechanic => ({
    title: say(title),
    htmlContent: `<p>${say(text)}</p>`,
  });
  return [
    {
      title: say('How do I earn points?'),
      htmlContent: `<p>${say('With every delivered order. <b>Ten crates make a hundred points.</b>')}</p><script>alert(1)</script>`,
    },
    answer('When do I get them?', 'On the day after the delivery.'),
    answer('What are they worth?', 'The rewards shop says what each reward costs.'),
    answer('Do they expire?', 'At the end of the year after the one you earned them in.'),
    {
      title: say('What is a tier?'),
      htmlContent: `<ul>${tiers.map((tier) => `<li>${say(tier)}</li>`).join('')}</ul>`,
    },
    answer('How do I reach the next one?', 'With the points of one year.'),
    answer('Can I give points to another outlet?', 'No, they belong to yours.'),
  ];
}
