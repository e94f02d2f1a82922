import { Service } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';

/** What the frame around a distributor's catalogue needs to know of it. */
@Service()
export class DistributorCatalogService {
  /** Changes wait to be saved, so the page must not be left without a question. */
  readonly isChanged = new BehaviorSubject(false);
  /** The page saves them when it hears this. */
  readonly saveEvent = new Subject<true>();
  /** On phones a notice reminds the user of them until he closes it. */
  readonly showNotification = new BehaviorSubject(false);
}
