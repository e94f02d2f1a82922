import type { DataGroup } from './data-groups';

/**
 * Deletes cached replies of the background worker. A browser without cache storage
 * (private window, plain http) holds none, and a failed deletion counts as done.
 */
export async function deleteCachedReplies(
  groups: readonly DataGroup[],
  isReply: (url: string) => boolean = () => true,
): Promise<void> {
  try {
    const names = (await caches.keys()).filter((name) => groups.some((group) => isCacheOf(group, name)));
    await Promise.all(
      names.map(async (name) => {
        const cache = await caches.open(name);
        const requests = (await cache.keys()).filter((request) => isReply(request.url));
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
