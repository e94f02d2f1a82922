import { Config, Filesystem, Generator } from '@angular/service-worker/config';
import workerConfiguration from '../../../../ngsw-config.json';
import { dataGroups } from './data-groups';

interface Manifest {
  dataGroups: { name: string; patterns: string[] }[];
}

describe('groups of cached replies', () => {
  let groups: Manifest['dataGroups'];
  beforeAll(async () => {
    const noFiles = { list: async () => [] as string[] } as unknown as Filesystem;
    const manifest = await new Generator(noFiles, '/').process(workerConfiguration as Config);
    groups = (manifest as Manifest).dataGroups;
  });

  it('are known to the client as the worker keeps them', () => {
    expect(groups.map(({ name }) => name)).toEqual([...dataGroups]);
  });

  it.each([
    ['security/user', 'performance'],
    ['marketing/insights?take=3', 'performance'],
    // A token that must not come from the cache.
    ['marketing/insights/getToken', 'freshness'],
    ['fulfillment-centers?rewardCentersOnly=false', 'performance8h'],
    ['fulfillment-centers/search-unavailable', 'freshness'],
    ['legal-agreements/privacy-policy/cs-CZ', 'performance8h'],
    ['store-settings', 'freshness1'],
    ['account/settings', 'freshness'],
  ])('hold the reply of %s in "%s"', (path, group) => {
    const url = `https://shop.test/storefrontapi/kav/${path}`;
    const first = groups.find(({ patterns }) => patterns.some((pattern) => new RegExp(pattern).test(url)));
    expect(first?.name).toBe(group);
  });
});
