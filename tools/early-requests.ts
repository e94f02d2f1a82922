import { readFileSync, writeFileSync } from 'node:fs';
import { securityOperations } from '#app/api/security/operations';
import { settingsOperations } from '#app/api/settings/operations';
import { UserType } from '#app/api/security/types';
import { StorageKey } from '#app/core/config/storage-key';
import { languages } from '#app/core/language/written-languages';

const { bearerToken, currentLanguage, userType } = StorageKey;

/**
 * What the first screen waits for comes beside the script that asks for it: the settings, the texts in the language of
 * the last visit or the first one of the settings, and the signed-in user with the code of his first page.
 */
const requests = (scripts: { frame: string; home: string }) => `{
  const early = (window.earlyReplies = {});
  const ask = (path, token) => {
    const headers = token ? { Authorization: 'Bearer ' + token } : {};
    early[path] = { token, reply: fetch(path, { headers }).catch(() => undefined) };
    return early[path].reply;
  };
  const askForTexts = (code) => {
    if (${JSON.stringify(languages)}.includes(code)) ask('./assets/localizations/' + code + '.json');
  };
  const token = /"access_token":"([^"]+)"/.exec(localStorage.getItem('${bearerToken}'))?.[1];
  if (token) {
    ask('${securityOperations.getCurrentUser.path}', token);
    const isCustomer = (localStorage.getItem('${userType}') ?? '${UserType.Customer}') === '${UserType.Customer}';
    for (const href of ['${scripts.frame}', ...(isCustomer ? ['${scripts.home}'] : [])])
      document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href }));
  }
  const language = localStorage.getItem('${currentLanguage}');
  const settings = ask('${settingsOperations.getSettings.path}');
  if (language) askForTexts(language);
  else
    settings
      .then((reply) => reply.clone().json())
      .then(({ availableLanguages: [first] }) => askForTexts(first.code))
      .catch(() => undefined);
}`;

export function askEarly(folder: string, scripts: { frame: string; home: string }): void {
  const page = readFileSync(`${folder}/index.html`, 'utf8');
  writeFileSync(
    `${folder}/index.html`,
    page.replace('</head>', () => `<script>${requests(scripts)}</script></head>`),
  );
}
