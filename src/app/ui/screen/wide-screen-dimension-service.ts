import { computed, Service } from '@angular/core';
import { windowWidth } from './screen-dimension-service';

/**
 * Other breakpoints than `ScreenDimensionService`, and a breakpoint itself counts as reached. Only the screens
 * that were drawn for it use it.
 */
@Service()
export class WideScreenDimensionService {
  private readonly width = windowWidth();

  readonly upXl = computed(() => this.width() >= 1920);
  readonly upLg = computed(() => this.width() >= 1440);
  readonly upMd = computed(() => this.width() >= 1024);
  readonly upSm = computed(() => this.width() >= 768);
  readonly downLg = computed(() => !this.upLg());
  readonly downMd = computed(() => !this.upMd());
  readonly downSm = computed(() => !this.upSm());
  readonly breakpoint = computed(() => {
    if (this.upXl()) return 'xl';
    if (this.upLg()) return 'lg';
    if (this.upMd()) return 'md';
    return this.upSm() ? 'sm' : 'xs';
  });
}
