/*
 * Shows marks that are drawn without help, b and phone, beside one named terms that needs the
 * template between the tags, here a button.
 */
import { Component } from '@angular/core';
import { Mark } from './mark';
import { MarkedText } from './marked-text';

@Component({
  selector: 'kav-marked-text-example',
  imports: [Mark, MarkedText],
  template: `
    <p>
      <kav-marked-text text="Order by <b>16:00</b>, or call <phone>+420123456789</phone>." />
    </p>
    <p>
      <kav-marked-text text="By going on you accept the <terms>terms of use</terms>.">
        <button *kavMark="'terms'; let words" class="button button--link" type="button">{{ words }}</button>
      </kav-marked-text>
    </p>
  `,
})
export class MarkedTextExample {}
