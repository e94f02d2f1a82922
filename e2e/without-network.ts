import type { Page } from '@playwright/test';
import { expect } from './fixtures.ts';

export async function turnSwitch(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('switch', { name: 'Work online' }).press('Space');
}

export async function goOffline(page: Page): Promise<void> {
  await turnSwitch(page);
  await page
    .getByRole('dialog', { name: 'Ready to work offline' })
    .getByRole('button', { name: 'OK' })
    .click();
}

export const goOnline = (page: Page) => page.getByRole('button', { name: /Go online|Send it now/ }).click();

export async function order(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Place order' }).click();
  await page.getByRole('button', { name: 'Save until I go online' }).click();
  await expect(page.getByText('Your order is saved on this device')).toBeVisible();
}

export const isWaiting = (page: Page) => page.getByText('Orders waiting to be sent');
