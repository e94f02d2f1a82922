import { DOCUMENT, inject } from '@angular/core';

export const iconSprite = '/assets/static/icons.svg';

/** The page comes with the icons of its frame. The rest follows, so that no later page waits for them. */
export async function fetchIcons(): Promise<void> {
  const document = inject(DOCUMENT);
  const reply = await fetch(iconSprite).catch(() => null);
  if (!reply?.ok) return;
  const sprite = new DOMParser().parseFromString(await reply.text(), 'image/svg+xml').documentElement;
  const present = document.getElementById('icons');
  if (present) present.replaceWith(document.importNode(sprite, true));
  else document.body.append(document.importNode(sprite, true));
}
