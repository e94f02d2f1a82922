import { Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';

/** Asks whether unsaved changes are to be saved; the answer is whether they are. */
@Component({
  selector: 'kav-save-question',
  imports: [ButtonComponent, TranslatePipe],
  templateUrl: './save-question.html',
})
export class SaveQuestion {
  readonly answered = output<boolean>();
}
