import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModeSwitch } from '#app/offline/index';
import { PaymentChoice } from '#app/payments/index';
import { startStore } from '../../../testing/store-test-bed';
import { CheckoutOrder } from '../placing/checkout-order';
import { OrderSimulation } from '../placing/order-simulation';
import { CheckoutReports } from './checkout-reports';
import { CheckoutState } from './checkout-state';
import { OrderRoad } from './order-road';

afterEach(() => void vi.useRealTimers());

it('orders at a new price with a press of its own, not with one that goes on', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const createOrder = vi.fn();
  const isDue = signal(true);
  const simulation = {
    isDue,
    isRunning: () => false,
    reset: () => undefined,
    start: async () => {
      isDue.set(false);
      return false;
    },
  };
  startStore(
    OrderRoad,
    { provide: ModeSwitch, useValue: {} },
    { provide: CheckoutReports, useValue: { report: () => undefined } },
    { provide: CheckoutState, useValue: { showsDelivery: () => true } },
    { provide: CheckoutOrder, useValue: { createOrder, isUnderWay: () => false } },
    { provide: OrderSimulation, useValue: simulation },
    { provide: PaymentChoice, useValue: { isOffered: () => false } },
  );
  const road = TestBed.inject(OrderRoad);
  void road.goOn();
  await vi.advanceTimersByTimeAsync(900);
  await road.goOn();
  expect([road.isBusy(), createOrder.mock.calls.length]).toEqual([true, 0]);
  await vi.advanceTimersByTimeAsync(200);
  await road.goOn();
  expect(createOrder).toHaveBeenCalledOnce();
});
