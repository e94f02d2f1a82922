import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { AlertComponent } from './alert';
import { AlertService } from '#app/core/messages/alert-service';

@Component({ template: '' })
class Page {}

it('keeps a message for one navigation if asked, and shows no markup of it', async () => {
  const routes = [{ path: '**', component: Page }];
  TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
  const alertService = TestBed.inject(AlertService);
  const fixture = TestBed.createComponent(AlertComponent);
  const shown = async () => {
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).querySelector('[role=alert] .alert__text')?.textContent;
  };

  alertService.error('Wrong <b>code</b><img src="x" onerror="alert(1)">', true);
  expect(await shown()).toBe('Wrong code<img src="x" onerror="alert(1)">');
  await TestBed.inject(Router).navigateByUrl('/orders');
  expect(await shown()).toContain('Wrong');
  await TestBed.inject(Router).navigateByUrl('/cart');
  expect(await shown()).toBeUndefined();
});
