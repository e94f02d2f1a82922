/** Nobody reads sooner what he orders, or what has changed in it, in milliseconds. */
export const readingTime = 1000;

/** Keeps a button barred until its user may have read what has changed: the second click of two would agree unread. */
export const timeToRead = (): Promise<void> => new Promise((done) => setTimeout(done, readingTime));
