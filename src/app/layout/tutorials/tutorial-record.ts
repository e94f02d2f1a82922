/*
 * Keeps a list of tutorial ids with the time each was last completed in localStorage. It is read
 * afresh for every question and written back whole after a change, so no copy in memory can go
 * stale.
 */
import { Service } from '@angular/core';
import { addMonths } from 'date-fns/addMonths';
import type { Tutorial, TutorialFrequency } from '#app/api/tutorials/types';
import { StorageKey } from '#app/core/config/storage-key';
import { readList } from '#app/core/storage/storage-service';

interface TutorialCompletion {
  id: Tutorial['id'];
  completedDate: string;
}

/**
 * Adding Infinity months gives an invalid date, which compares as false with any other: once seen,
 * such a tutorial is not due again.
 */
const monthsBetween: Record<TutorialFrequency, number> = {
  'first-sign-in': Infinity,
  'every-month': 1,
  'every-2-months': 2,
  'every-3-months': 3,
  'every-6-months': 6,
  'every-year': 12,
};

/** Remembers on this device which tutorials were seen, whoever has signed in. */
@Service()
export class TutorialRecord {
  isDue({ id, frequency }: Tutorial): boolean {
    const completion = this.read().find((entry) => entry.id === id);
    // Never seen, or with a frequency missing from the table, means due.
    if (!completion || !(frequency in monthsBetween)) return true;
    return addMonths(completion.completedDate, monthsBetween[frequency]) <= new Date();
  }

  complete(id: Tutorial['id']): void {
    const completedDate = new Date().toISOString();
    const entries = this.read();
    // A known id is restamped in its place, keeping one entry per tutorial.
    const isKnown = entries.some((entry) => entry.id === id);
    this.write(
      isKnown
        ? entries.map((entry) => (entry.id === id ? { id, completedDate } : entry))
        : [...entries, { id, completedDate }],
    );
  }

  forget(id: Tutorial['id']): void {
    this.write(this.read().filter((entry) => entry.id !== id));
  }

  private read(): TutorialCompletion[] {
    return readList(StorageKey.tutorials);
  }

  private write(entries: TutorialCompletion[]): void {
    localStorage.setItem(StorageKey.tutorials, JSON.stringify(entries));
  }
}
