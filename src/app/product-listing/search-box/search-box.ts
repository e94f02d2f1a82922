import { Component, input, linkedSignal, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';

/** Says what the list shows, and looks for something else in the catalogue. The page runs the search. */
@Component({
  selector: 'kav-search',
  imports: [ButtonComponent, FormsModule, Icon, TranslatePipe],
  templateUrl: './search-box.html',
  styleUrl: './search-box.css',
})
export class SearchBox {
  readonly model = input('');
  readonly searchedItemsCount = input<number>();
  readonly setSearchValue = output<string>();

  protected readonly text = linkedSignal(() => this.model());

  protected onSubmit(): void {
    this.setSearchValue.emit(this.text().trim());
  }
}
