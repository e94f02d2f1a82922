import { webAddress } from '#app/core/navigation/web-address';

/** Adds a script to the page, and waits until it has run. Without one it fails. */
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
