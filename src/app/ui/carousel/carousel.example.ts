/*
 * Shows one set of pictures in two carousels: a looping one with buttons that moves on after 4000
 * ms, and one with slides 40% wide that waits for the user.
 */
import { Component } from '@angular/core';
import { Carousel } from './carousel';

@Component({
  selector: 'kav-carousel-example',
  imports: [Carousel],
  template: `
    <kav-carousel autoplay="4000" hasButtons label="One at a time" loop>
      @for (picture of pictures; track picture) {
        <img alt="" height="200" [src]="'/assets/static/images/' + picture + '.svg'" />
      }
    </kav-carousel>
    <kav-carousel label="Several" style="--carousel-slide: 40%">
      @for (picture of pictures; track picture) {
        <img alt="" height="120" [src]="'/assets/static/images/' + picture + '.svg'" />
      }
    </kav-carousel>
  `,
})
export class CarouselExample {
  /**
   * The names also serve as track keys, so each must be unique.
   */
  protected readonly pictures = ['bottle-lager', 'can-zero', 'keg-30', 'crate-pilsner'];
}
