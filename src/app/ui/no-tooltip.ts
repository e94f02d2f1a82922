import { Directive } from '@angular/core';

/** For components with a `title` of their own. A plain text given for it also stays in the page, as a tooltip. */
@Directive({ host: { '[attr.title]': 'null' } })
export class NoTooltip {}
