import { Component } from '@angular/core';

/** Stands below a list while its next page is on the way. */
@Component({
  selector: 'kav-coming-page',
  template: `<div class="loader loader--inherit"><span class="loader__glass"></span></div>`,
  host: { 'aria-hidden': 'true' },
})
export class ComingPage {}
