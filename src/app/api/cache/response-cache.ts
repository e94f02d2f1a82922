import { apiRoot } from '#app/api/paths';
import type { DataGroup } from './data-groups';
import { forgetEarlyReplies } from './early-reply';

/**
 * Deletes cached replies of the background worker, those whose address has one of these parts. A browser without
 * cache storage (private window, plain http) holds none, and a failed deletion counts as done.
 */
export async function deleteCachedReplies(
  groups: readonly DataGroup[],
  parts: readonly string[] = [apiRoot],
): Promise<void> {
  forgetEarlyReplies();
  try {
    // The worker would keep replies that are still on their way, and show them to the next user.
    const worker = new BroadcastChannel('forgotten-replies');
    worker.postMessage(parts);
    worker.close();
    const names = (await caches.keys()).filter((name) => groups.some((group) => isCacheOf(group, name)));
    await Promise.all(
      names.map(async (name) => {
        const cache = await caches.open(name);
        const requests = (await cache.keys()).filter(({ url }) => parts.some((part) => url.includes(part)));
        await Promise.all(requests.map((request) => cache.delete(request)));
      }),
    );
  } catch (error) {
    console.warn('Cached replies could not be deleted', error);
  }
}

/** Such as "ngsw:/:1:data:performance:cache". */
const isCacheOf = (group: DataGroup, name: string): boolean =>
  name.startsWith('ngsw:') && name.endsWith(`:data:${group}:cache`);
