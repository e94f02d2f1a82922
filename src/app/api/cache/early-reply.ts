interface EarlyReply {
  /** Of the session that it is for. */
  token?: string;
  /** Nothing when the server could not be reached. */
  reply: Promise<Response | undefined>;
}

declare global {
  interface Window {
    /** By path, what the page asks for before the client is there. The build writes these requests into it. */
    earlyReplies?: Record<string, EarlyReply>;
  }
}

/** Each serves once, and only the session that it was asked for. */
export function takeEarlyReply(
  path: string,
  authorization: string | null,
): Promise<Response | undefined> | undefined {
  const early = window.earlyReplies?.[path];
  if (!early) return undefined;
  delete window.earlyReplies?.[path];
  const isOwn = !early.token || authorization === `Bearer ${early.token}`;
  return isOwn ? early.reply : undefined;
}

export function forgetEarlyReplies(): void {
  delete window.earlyReplies;
}
