import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * A page that says what has gone wrong, outside the frame of the other pages. `texts` begins the keys of its
 * `error`, `title` and `subtitle`; the way on goes between the tags.
 */
@Component({
  selector: 'kav-status-page',
  imports: [RouterLink, TranslatePipe],
  templateUrl: './status-page.html',
  styleUrl: './status-page.css',
})
export class StatusPage {
  readonly texts = input.required<string>();
  /** What the texts leave open. */
  readonly values = input<object>();
}
