import type { CurrentUserReply } from '#app/api/security/types';
import { expect, test } from './fixtures.ts';

const currentOutlet = async (read: (path: string) => Promise<Response>) => {
  const { user } = (await (await read('security/user')).json()) as CurrentUserReply;
  return [user.outlet?.id, user.contact?.outlet?.id];
};

test('the user record follows the chosen outlet, and no other than the user’s own can be chosen', async ({
  sandbox,
}) => {
  const read = await sandbox.signIn('customer');
  const chosen = await read('outlets/current/out-2');
  expect(chosen.headers.get('Set-Cookie')).toContain('KAV-Current-Outlet=out-2');
  expect(await currentOutlet(read)).toEqual(['out-2', 'out-2']);

  const refused = await read('outlets/current/out-9');
  expect([refused.status, await refused.text()]).toEqual([400, 'Missing store mapping']);
  expect(await currentOutlet(read)).toEqual(['out-2', 'out-2']);
});

test('a reset also takes back what a test changed inside a shared record', async ({ sandbox }) => {
  await sandbox.control('PATCH users/customer', { contact: { outlet: { isLoyaltyDisabled: true } } });
  await sandbox.control('POST reset');
  const read = await sandbox.signIn('customer');
  const { user } = (await (await read('security/user')).json()) as CurrentUserReply;
  expect(user.contact?.outlet?.isLoyaltyDisabled).toBe(false);
});
