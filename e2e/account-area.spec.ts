import { expect, test } from './fixtures.ts';

test('billing documents come page by page, are narrowed by type and number, and saved', async ({
  page,
  sandbox,
  signIn,
  noSeriousViolations,
}) => {
  await signIn('customer-one');
  await sandbox.answer('billingDocument/search', {
    status: 200,
    body: { totalCount: 0, billingDocuments: [] },
  });
  await page.goto('/billing-document');
  await expect(page.getByText('No documents in this period')).toBeVisible();
  await page.reload();
  const rows = page.locator('tbody tr');
  await expect(rows).toHaveCount(50);
  await noSeriousViolations();

  await sandbox.answer('billingDocument/search', { status: 500 });
  await rows.last().scrollIntoViewIfNeeded();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(rows).toHaveCount(100);
  await rows.last().scrollIntoViewIfNeeded();
  await expect(rows).toHaveCount(120);

  const searches = () => sandbox.requests('billingDocument/search');
  const { length } = await searches();
  await page.getByRole('textbox', { name: 'Document number' }).fill('bd-8999');
  await expect(rows).toHaveCount(1);
  expect(await searches()).toHaveLength(length);
  const saved = page.waitForEvent('download');
  const download = rows.getByRole('button', { name: 'Download' });
  await sandbox.hold('orders/export/attachments');
  // The server may label a file as the client has asked for it, which says nothing of what it is.
  await page.route('**/orders/export/attachments', async (route) => {
    const response = await route.fetch();
    const headers = { ...response.headers(), 'content-type': 'application/json-patch+json' };
    await route.fulfill({ response, headers });
  });
  await download.click();
  // Nobody has to wonder whether the press has counted.
  await expect(download).toBeDisabled();
  await sandbox.release();
  expect((await saved).suggestedFilename()).toBe('BD-8999.pdf');
  await expect(download).toBeEnabled();
  const [asked] = await sandbox.requests('orders/export/attachments');
  expect(asked?.body).toEqual([
    { FilePathUrl: 'billing/8999.pdf', FileType: 'pdf', containerName: 'customer' },
  ]);

  await page.getByRole('combobox', { name: 'Document type' }).click();
  await page.getByRole('option', { name: 'Debit note' }).click();
  await expect(rows).toHaveCount(24);
  expect((await searches()).at(-1)?.body).toMatchObject({ pageNumber: 1, documentTypes: ['Debit note'] });
  await expect(page.getByRole('textbox', { name: 'Document number' })).toHaveValue('');
});

test('a number finds a document of the whole period, also before the list has come so far', async ({
  page,
  signIn,
}) => {
  await signIn('customer-one');
  await page.goto('/billing-document');
  const rows = page.locator('tbody tr');
  await expect(rows).toHaveCount(50);
  const search = page.getByRole('textbox', { name: 'Document number' });
  await search.fill('bd-8881');
  await expect(rows).toHaveText([/BD-8881/]);
  await search.fill('bd-1');
  await expect(page.getByText('No document fits')).toBeVisible();
});

test('a parent contact gives somebody an account, and takes it away', async ({ page, sandbox, signIn }) => {
  await signIn('parent');
  await page.goto('/parent-account-management');
  await page.getByRole('button', { name: 'Add new account' }).click();
  const dialog = page.getByRole('dialog');
  const create = dialog.getByRole('button', { name: 'Create the account' });
  await dialog.getByLabel('First name').fill('Ida');
  await dialog.getByLabel('Mobile phone').fill('0777 111 222');
  await dialog.getByLabel('E-mail *', { exact: true }).fill('ida@example.test');
  await dialog.getByLabel('E-mail once more').fill('idda@example.test');
  await expect(dialog.getByText('The two e-mail addresses differ.')).toBeVisible();
  await expect(create).toBeDisabled();
  await dialog.getByLabel('E-mail once more').fill('ida@example.test');
  const isTaken = dialog.getByText('registered with this phone number already');
  await create.click();
  await expect(isTaken).toBeVisible();
  // The first correction ends it, in whichever field.
  await dialog.getByLabel('E-mail *', { exact: true }).fill('ida@bar.example');
  await expect(isTaken).toBeHidden();
  await dialog.getByLabel('E-mail once more').fill('ida@bar.example');
  await dialog.getByLabel('Mobile phone').fill('0777 111 333');
  await sandbox.answer('child-contacts', { method: 'POST', drop: 'answer' });
  await create.click();
  await expect(dialog.getByText('Ida')).toBeVisible();
  const created = (await sandbox.requests('child-contacts')).filter(({ method }) => method === 'POST');
  expect(created.at(-1)?.body).toMatchObject({
    phone: '+420777111333',
    outlets: [{ accessLevel: 'Unrestricted', id: 'SEM-1001' }],
  });
  // The list knows of it before the dialog closes: who closes it early would ask for the account twice.
  await expect(page.locator('.contacts')).toContainText('Ida');
  await dialog.getByRole('button', { name: 'Done' }).click();

  const searches = async () =>
    (await sandbox.requests('child-contacts')).filter(({ method }) => method === 'GET').length;
  const before = await searches();
  const remove = page.getByRole('button', { name: 'Remove Ida' });
  await remove.click();
  await dialog.getByRole('button', { name: 'Remove the account' }).click();
  await dialog.getByRole('button', { name: 'Done' }).click();
  await expect(remove).toBeHidden();
  await expect(page.getByText('Eva Novak')).toBeVisible();
  expect(await searches()).toBe(before);
});
