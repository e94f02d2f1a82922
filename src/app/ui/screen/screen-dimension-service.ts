import { computed, DestroyRef, inject, Service, signal } from '@angular/core';

/** The window's inner width as a signal. */
export function windowWidth() {
  const width = signal(window.innerWidth);
  const read = () => width.set(window.innerWidth);
  window.addEventListener('resize', read);
  inject(DestroyRef).onDestroy(() => window.removeEventListener('resize', read));
  return width.asReadonly();
}

/**
 * The form a screen takes: `upLg()` is the switch between wide and narrow. At a breakpoint itself the answers are
 * still no, while `breakpoint()` already names it. Views refresh only when an answer changes.
 */
@Service()
export class ScreenDimensionService {
  private readonly width = windowWidth();

  readonly upXl = computed(() => this.width() > 1200);
  readonly upLg = computed(() => this.width() > 990);
  readonly upMd = computed(() => this.width() > 768);
  readonly upSm = computed(() => this.width() > 576);
  readonly downSm = computed(() => this.width() < 576);
  readonly breakpoint = computed(() => {
    const width = this.width();
    if (width >= 1200) return 'xl';
    if (width >= 990) return 'lg';
    if (width >= 768) return 'md';
    return width >= 576 ? 'sm' : 'xs';
  });
}
