import { loadScript } from '#app/core/page-scripts/load-script';

type FieldKind = 'pan' | 'expiration' | 'cvv';

interface CardField {
  mount(element: HTMLElement): void;
  addEventListener(event: 'change', listener: (event: { error?: { message: string } }) => void): void;
}

interface CardFieldsClient {
  fields(options: { locale: string; country: string }): {
    create(kind: FieldKind, options?: { placeholder?: string }): CardField;
  };
  createToken(field: CardField, holder: { name: string }): Promise<{ token: string }>;
}

type CardFieldsLibrary = (merchantKey: string) => CardFieldsClient;

declare global {
  interface Window {
    /** The provider's own script brings it. */
    dlocal?: CardFieldsLibrary;
  }
}

async function findLibrary(script?: string): Promise<CardFieldsLibrary> {
  if (!window.dlocal) await loadScript(document, script);
  if (!window.dlocal) throw new Error('The card fields are not there');
  return window.dlocal;
}

export interface CardFields {
  /** For the card that stands in the fields. Fails with what is wrong with it. */
  createToken(name: string): Promise<string>;
}

/** Puts the provider's own fields into the page, so that the card's number stays with the provider. */
export async function mountCardFields(
  script: string | undefined,
  merchantKey: string,
  places: Record<FieldKind, HTMLElement>,
  placeholder: string,
  onChange: (problem: string) => void,
): Promise<CardFields> {
  const client = (await findLibrary(script))(merchantKey);
  const set = client.fields({ locale: 'en', country: 'BR' });
  const mount = (kind: FieldKind, options?: { placeholder: string }): CardField => {
    const field = set.create(kind, options);
    field.mount(places[kind]);
    field.addEventListener('change', ({ error }) => onChange(error?.message ?? ''));
    return field;
  };
  mount('pan', { placeholder });
  mount('expiration');
  const code = mount('cvv');
  return { createToken: async (name) => (await client.createToken(code, { name })).token };
}
