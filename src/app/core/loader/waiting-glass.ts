import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** A glass that fills over the whole window. */
@Component({
  selector: 'kav-waiting-glass',
  imports: [TranslatePipe],
  templateUrl: './waiting-glass.html',
  styleUrl: './waiting-glass.css',
})
export class WaitingGlass {
  readonly text = input<string | null>();
}
