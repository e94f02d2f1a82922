import { inject, Injectable } from '@angular/core';
import { AlertService } from '#app/core/messages/alert-service';

/** What has become of the basket since the customer saw it last. The page has room for one message. */
@Injectable()
export class BasketNews {
  private readonly alertService = inject(AlertService);
  private readonly sentences = new Map<'dropped' | 'prices', string>();

  tell(kind: 'dropped' | 'prices', sentence: string): void {
    this.sentences.set(kind, sentence);
    this.alertService.error([...this.sentences.values()].join(' '));
  }
}
