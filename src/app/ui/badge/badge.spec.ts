import { TestBed } from '@angular/core/testing';
import { Badge } from './badge';

it('shows nothing for 0', async () => {
  const fixture = TestBed.createComponent(Badge);
  const shown = async (count: number) => {
    fixture.componentRef.setInput('count', count);
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).textContent?.trim();
  };
  expect([await shown(3), await shown(0)]).toEqual(['3', '']);
});
