/** Country, time and commit of this build, which writes them into the page: "CZ 2026-12-30 12:41 b85a1e31". */
export const release = document.querySelector<HTMLMetaElement>('meta[name="release"]')?.content ?? '';
