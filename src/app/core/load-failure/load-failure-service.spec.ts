import { TestBed } from '@angular/core/testing';
import { LoadFailureService } from './load-failure-service';

it.each([
  ['tries alone after a release', { stood: 3_600_000, isServerThere: true }, 1],
  ['asks the user where the server stays away', { stood: 3_600_000, isServerThere: false }, 0],
  ['asks the user on a fresh page, which has the release', { stood: 30_000, isServerThere: true }, 0],
  ['asks the user on a slow first page, which would load for ever', { isServerThere: true }, 0],
])('%s', async (_, { stood, isServerThere }: { stood?: number; isServerThere: boolean }, tries) => {
  const now = vi.spyOn(performance, 'now').mockReturnValue(0);
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(null, { status: isServerThere ? 200 : 503 }));
  const loadFailure = TestBed.inject(LoadFailureService);
  const retry = vi.fn<() => void>();
  if (stood) loadFailure.notePage();
  now.mockReturnValue(stood ?? 3_600_000);
  loadFailure.offerRetry(retry);
  await loadFailure.tryAlone();
  expect(retry).toHaveBeenCalledTimes(tries);
  expect(loadFailure.hasFailed()).toBe(!tries);
  vi.restoreAllMocks();
});
