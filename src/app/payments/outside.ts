/** The address, if a browser may go there: payment providers are on the web, or on this very server. */
export function webAddress(address: string | undefined, base: string): string | null {
  if (!address || !URL.canParse(address, base)) return null;
  const { protocol, href } = new URL(address, base);
  return protocol === 'https:' || protocol === 'http:' ? href : null;
}

export function loadScript(document: Document, address: string | undefined): Promise<void> {
  return new Promise((resolve, reject) => {
    const source = webAddress(address, document.baseURI);
    if (!source) throw new Error('No script to load');
    const script = document.createElement('script');
    script.src = source;
    script.onload = () => resolve();
    script.onerror = () => {
      script.remove();
      reject(new Error('The script did not arrive'));
    };
    document.head.append(script);
  });
}
