import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Outlet } from '#app/api/security/types';
import { withCommas, writeAddress } from '#app/core/language/names-and-places';
import { selectUserContact } from './selectors';

/** The street, the street and the town, the number: as far as they are known. */
function marksOf({ addresses, outerId }: Outlet): ReadonlySet<string> {
  const { line1, city } = addresses?.[0] ?? {};
  return new Set([line1, writeAddress({ line1, city }), outerId].flatMap((mark) => mark || []));
}

/** For each of these outlets, by id, the first mark that no other one has. */
function tellApart(outlets: readonly Outlet[]): [id: string, mark: string][] {
  const marked = outlets.map((outlet) => ({ id: outlet.id, marks: [...marksOf(outlet)] }));
  const counts = new Map<string, number>();
  for (const mark of marked.flatMap(({ marks }) => marks)) counts.set(mark, (counts.get(mark) ?? 0) + 1);
  return marked.flatMap(({ id, marks }) => {
    const own = marks.find((mark) => counts.get(mark) === 1);
    return own ? [[id, own]] : [];
  });
}

/** A chain may call all its outlets the same. */
@Service()
export class OutletNames {
  private readonly contact = inject(Store).selectSignal(selectUserContact);
  private readonly marks = computed(() => {
    const byName = new Map<string | undefined, Outlet[]>();
    for (const outlet of this.contact()?.outlets ?? []) {
      const alike = byName.get(outlet.name);
      if (alike) alike.push(outlet);
      else byName.set(outlet.name, [outlet]);
    }
    // Addresses are written for these alone: some contacts have thousands of outlets.
    return new Map([...byName.values()].filter(({ length }) => length > 1).flatMap(tellApart));
  });

  /** The outlet that is ordered for. */
  readonly current = computed(() => {
    const outlet = this.contact()?.outlet;
    return this.nameOf(outlet?.id, outlet?.name);
  });

  /** What tells the outlet from others of its name that the user has, if there are any. */
  markOf(id: string | undefined): string | undefined {
    return id ? this.marks().get(id) : undefined;
  }

  /** The name as the server writes it, and the mark where the name alone says too little. */
  nameOf(id: string | undefined, name: string | undefined): string {
    return withCommas([name, this.markOf(id)]);
  }
}
