import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TopLayer } from '#app/ui/float/top-layer';

/** A glass that fills over the whole window. */
@Component({
  selector: 'kav-waiting-glass',
  imports: [TopLayer, TranslatePipe],
  templateUrl: './waiting-glass.html',
  styleUrl: './waiting-glass.css',
})
export class WaitingGlass {
  readonly text = input<string | null>();
}
