import { environment } from '#app/core/config/environment';

/** What stands before the id in the path of a link. Watch links carry it as the parameter "v". */
const pathOfVideo = /^\/(?:(?:embed|v|u\/\w)\/)?([\w-]{11})$/;

/** The player's address for a link to a video; none for a link that leads anywhere else. */
export function videoAddress(link: string): string | null {
  const { hosts, player } = environment.videos;
  if (!URL.canParse(link)) return null;
  const { protocol, host, pathname, searchParams } = new URL(link);
  if (!/^https?:$/.test(protocol) || !hosts.includes(host)) return null;
  const id = pathOfVideo.exec(pathname === '/watch' ? `/${searchParams.get('v')}` : pathname)?.[1];
  return id ? player + id : null;
}
