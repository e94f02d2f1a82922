import { environment } from '#app/core/config/environment';
import { readUrl } from '#app/core/routing/read-url';

/** What stands before the id in the path of a link. Watch links carry it as the parameter "v". */
const pathOfVideo = /^\/(?:(?:embed|v|u\/\w)\/)?([\w-]{11})$/;

/** The player's address for a link to a video; none for a link that leads anywhere else. */
export function videoAddress(link: string): string | null {
  const { hosts, player } = environment.videos;
  const url = readUrl(link);
  if (!url || !/^https?:$/.test(url.protocol) || !hosts.includes(url.host)) return null;
  const id = pathOfVideo.exec(
    url.pathname === '/watch' ? `/${url.searchParams.get('v')}` : url.pathname,
  )?.[1];
  return id ? player + id : null;
}
