import { DestroyRef, effect, inject, linkedSignal, type Signal, type WritableSignal } from '@angular/core';
import { StorageKey } from '#app/core/config/storage-key';
import { keptWork } from '#app/core/session/kept-work';

/** What somebody has ticked and typed. */
export interface ChosenReasons {
  /** In the order in which they were ticked. */
  listed: readonly string[];
  hasOther: boolean;
  /** The user's own words. They stay while he chooses something else, and count only for the other reason. */
  other: string;
}

/** What counts of it. */
export interface GivenReasons {
  listed: readonly string[];
  /** The user's own words, or none. */
  other: string;
}

export const noReasons: ChosenReasons = { listed: [], hasOther: false, other: '' };

/** Listed reasons are known by their texts, and may have been ticked in another language. */
export const givenReasons = (
  { hasOther, listed, other }: ChosenReasons,
  offered: readonly string[],
): GivenReasons => ({
  listed: listed.filter((reason) => offered.includes(reason)),
  other: hasOther ? other.trim() : '',
});

/** By question and order. Once a step is made, nobody asks for its reasons again. */
const kept = keptWork<Record<string, ChosenReasons>>(StorageKey.chosenReasons);

/** Reasons that wait for whoever comes back to the question, also after a step that has failed. */
export function keepReasons(
  question: Signal<string>,
  orderId: Signal<string>,
): WritableSignal<ChosenReasons> {
  const place = () => question() + orderId();
  const chosen = linkedSignal(() => kept.find()?.[place()] ?? noReasons);
  const keep = () => {
    if (chosen() !== noReasons) kept.keep({ ...kept.find(), [place()]: chosen() });
  };
  effect(keep);
  // Whoever closes the question right after his last letter leaves the effect no time.
  inject(DestroyRef).onDestroy(keep);
  return chosen;
}
