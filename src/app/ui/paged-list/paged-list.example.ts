/*
 * Shows ListEnd below two lists: one of 35 crates that grows while it is scrolled, and one that
 * the server answers with nothing. The checkbox makes requests fail, so the way from a failure
 * back to the next page can be tried by hand.
 */
import { Component, signal } from '@angular/core';
import { map, Observable, of, throwError, timer } from 'rxjs';
import { ListEnd } from './list-end';
import { PagedList } from './paged-list';

const pageSize = 10;
const crates = Array.from({ length: 35 }, (_, index) => `Crate ${index + 1}`);

@Component({
  selector: 'kav-paged-list-example',
  imports: [ListEnd],
  template: `
    <p>
      <label
        ><input type="checkbox" [checked]="fails()" (change)="fails.set(!fails())" /> No connection</label
      >
      <button class="button button--link" type="button" (click)="crates.restart()">From the start</button>
    </p>
    <div class="rows" tabindex="0">
      <ul>
        @for (crate of crates.rows(); track crate) {
          <li>{{ crate }}</li>
        }
      </ul>
      <kav-list-end emptyTitle="No crates" [list]="crates" />
    </div>
    <kav-list-end emptyText="Try another brand." emptyTitle="No keg fits" [list]="kegs" />
  `,
  styles: `
    .rows {
      max-block-size: 14rem;
      overflow: auto;
    }
  `,
})
export class PagedListExample {
  protected readonly fails = signal(false);
  /**
   * A crate's text is also its id, so the texts have to differ.
   */
  protected readonly crates = new PagedList<string>(pageSize, (page) => this.load(page), String);
  protected readonly kegs = new PagedList<string>(pageSize, () => of({ rows: [], totalCount: 0 }), String);

  constructor() {
    // A PagedList asks for nothing until it is told to, and ListEnd stays blank until then.
    this.crates.restart();
    this.kegs.restart();
  }

  private load(page: number): Observable<{ rows: string[]; totalCount: number }> {
    // Looked at when a page is asked for. One that is already on its way still arrives.
    if (this.fails()) return throwError(() => new Error('offline'));
    // The array above, not the list of the same name. Page 4 is slice(30, 40), which gives the
    // last five.
    const rows = crates.slice((page - 1) * pageSize, page * pageSize);
    return timer(600).pipe(map(() => ({ rows, totalCount: crates.length })));
  }
}
