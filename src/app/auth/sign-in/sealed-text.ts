/**
 * Turns a text into a sealed string for storage and back, with AES-GCM and a key derived from the
 * secret. The string has four parts joined by dots: the mark, then salt, iv and ciphertext in
 * base64, which itself contains no dots. Salt and iv are stored openly because unseal needs the
 * same ones.
 */
const mark = 'sealed';

export const isSealed = (value: string): boolean => value.startsWith(`${mark}.`);

/** Encrypts a text for this browser's storage. The secret is a random key, so it needs no slow derivation. */
export async function seal(text: string, secret: string): Promise<string> {
  const salt = crypto.getRandomValues(new Uint8Array(16));
  // AES-GCM must not use the same key and iv for two texts, so both are new in each call.
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const key = await keyFrom(secret, salt);
  // The result includes a tag of 16 bytes, by which decrypt notices changes: 'ann' becomes 19
  // bytes.
  const sealed = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, new TextEncoder().encode(text));
  return [mark, ...[salt, iv, new Uint8Array(sealed)].map(toBase64)].join('.');
}

/** Rejects when the value was changed, or sealed with another secret. */
export async function unseal(value: string, secret: string): Promise<string> {
  const [salt, iv, sealed] = value.split('.').slice(1).map(fromBase64);
  if (!salt || !iv || !sealed) throw new Error('Not a sealed text');
  const key = await keyFrom(secret, salt);
  return new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, sealed));
}

/**
 * The same secret and salt give the same key, which is how unseal gets back the one from seal.
 */
async function keyFrom(secret: string, salt: BufferSource): Promise<CryptoKey> {
  const material = await crypto.subtle.importKey('raw', new TextEncoder().encode(secret), 'HKDF', false, [
    'deriveKey',
  ]);
  const derivation = { name: 'HKDF', hash: 'SHA-256', salt, info: new Uint8Array() };
  return crypto.subtle.deriveKey(derivation, material, { name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
}

const toBase64 = (bytes: Uint8Array): string => btoa(String.fromCharCode(...bytes));
const fromBase64 = (text: string) => Uint8Array.from(atob(text), (character) => character.charCodeAt(0));
