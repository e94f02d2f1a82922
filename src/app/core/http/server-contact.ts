import { Service } from '@angular/core';

/** Tells what a failure was about: a person can mend his connection, and nothing of the server. */
@Service()
export class ServerContact {
  /** The last request has got no answer, or there was none yet. */
  isLost = true;
}
