import { selectOutletId } from '#app/core/auth-state/selectors';
import { ownedSignal } from '#app/core/session/owned';

/** By then all lists of products have been read anew, and know what others have changed since. */
const longestGap = 30 * 60_000;

interface Mark {
  isOn: boolean;
}

/** What the user has just marked of products, for the lists that were read before. */
export class OwnMarks {
  private readonly marks = ownedSignal(selectOutletId, (): ReadonlyMap<string, Mark> => new Map());

  find(key: string): boolean | undefined {
    return this.marks().get(key)?.isOn;
  }

  set(key: string, isOn: boolean): void {
    const mark = { isOn };
    this.marks.update((marks) => new Map(marks).set(key, mark));
    const forget = (marks: ReadonlyMap<string, Mark>) =>
      new Map([...marks].filter(([, other]) => other !== mark));
    setTimeout(() => this.marks.update(forget), longestGap);
  }
}
