import { readFileSync, writeFileSync } from 'node:fs';
import { securityOperations } from '#app/api/security/operations';
import { settingsOperations } from '#app/api/settings/operations';
import { UserType } from '#app/api/security/types';
import { StorageKey } from '#app/core/config/storage-key';
import { languages } from '#app/core/language/written-languages';
import type { StartScripts } from './join-scripts.ts';

const { bearerToken, currentLanguage, userType } = StorageKey;

/**
 * What the first screen waits for comes beside the script that asks for it: the settings, the texts in the language of
 * the last visit or the first one of the settings, and the signed-in user with the code of his first page. Browsers
 * fetch a few things at a time, so the settings, which lead to the texts, come first.
 */
const requests = ({ frame, home }: StartScripts) => `{
  const early = (window.earlyReplies = {});
  const ask = (path, token) => {
    const headers = token ? { Authorization: 'Bearer ' + token } : {};
    early[path] = { token, reply: fetch(path, { headers }).catch(() => undefined) };
    return early[path].reply;
  };
  const token = /"access_token":"([^"]+)"/.exec(localStorage.getItem('${bearerToken}'))?.[1];
  const askForTexts = (code) => {
    if (!${JSON.stringify(languages)}.includes(code)) return;
    for (const file of ['', ...(token ? ['/shared'] : [])]) ask('./assets/localizations/' + code + file + '.json');
  };
  const settings = ask('${settingsOperations.getSettings.path}');
  if (token) {
    ask('${securityOperations.getCurrentUser.path}', token);
    const isCustomer = (localStorage.getItem('${userType}') ?? '${UserType.Customer}') === '${UserType.Customer}';
    for (const href of isCustomer ? ${JSON.stringify(home)} : ${JSON.stringify(frame)})
      document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href }));
  }
  const language = localStorage.getItem('${currentLanguage}');
  if (language) askForTexts(language);
  else
    settings
      .then((reply) => reply.clone().json())
      .then(({ availableLanguages: [first] }) => askForTexts(first.code))
      .catch(() => undefined);
}`;

export function askEarly(folder: string, scripts: StartScripts): void {
  const page = readFileSync(`${folder}/index.html`, 'utf8');
  writeFileSync(
    `${folder}/index.html`,
    page.replace('</head>', () => `<script>${requests(scripts)}</script></head>`),
  );
}
