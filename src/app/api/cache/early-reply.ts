/** What the page asks for before the client is there: the record of the signed-in user. The build writes it in. */
interface EarlyReply {
  path: string;
  token: string;
  /** Nothing when the server could not be reached. */
  reply: Promise<Response | undefined>;
}

declare global {
  interface Window {
    earlyReply?: EarlyReply;
  }
}

/** It serves once, and only who still has the token that it was asked for with. */
export function takeEarlyReply(
  path: string,
  authorization: string | null,
): Promise<Response | undefined> | undefined {
  const early = window.earlyReply;
  if (early?.path !== path) return undefined;
  forgetEarlyReply();
  return authorization === `Bearer ${early.token}` ? early.reply : undefined;
}

export function forgetEarlyReply(): void {
  delete window.earlyReply;
}
