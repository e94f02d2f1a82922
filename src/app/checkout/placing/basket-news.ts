import { inject, Injectable } from '@angular/core';
import { AlertService } from '#app/core/messages/alert-service';

/** In the order in which they are read. */
const kinds = ['changed', 'prices', 'dropped'] as const;
type Kind = (typeof kinds)[number];

/** What has become of the basket since the customer saw it last. The page has room for one message. */
@Injectable()
export class BasketNews {
  private readonly alertService = inject(AlertService);
  private readonly sentences = new Map<Kind, string>();

  tell(kind: Kind, sentence: string): void {
    this.sentences.set(kind, sentence);
    this.alertService.error(kinds.flatMap((one) => this.sentences.get(one) ?? []).join(' '));
  }
}
