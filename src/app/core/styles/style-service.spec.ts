/*
 * Checks which stylesheet links stand in the head after changes of theme, direction and language.
 * Each test works on a page of its own, where the test itself fires the load or error event that a
 * browser would send. Loading waits for that event, so a test must answer before it awaits.
 */
import { DOCUMENT } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { OPCO_CONFIGURATION } from '#app/core/config/opco-configuration';
import { StyleService } from './style-service';

describe('StyleService', () => {
  let page: Document;
  let styles: StyleService;
  const links = () => [...page.head.querySelectorAll('link')];
  const sheets = () => links().map((link) => link.getAttribute('href'));
  const answer = (event: 'load' | 'error') => links().at(-1)?.dispatchEvent(new Event(event));

  function start(currentConfigurationName = 'CZ'): void {
    page = document.implementation.createHTMLDocument();
    TestBed.configureTestingModule({
      providers: [
        { provide: DOCUMENT, useValue: page },
        { provide: OPCO_CONFIGURATION, useValue: { currentConfigurationName } },
      ],
    });
    styles = TestBed.inject(StyleService);
  }

  async function speak(code: string): Promise<void> {
    // The link is added before the first await inside the service, so it can be answered right
    // away. Awaiting first would hang.
    const done = styles.includeLangStyles(code);
    answer('load');
    await done;
  }

  it.each([
    ['ng', '/theme.ng.css'],
    ['', '/theme.default.css'],
  ])('takes the theme "%s" from the page', (theme, sheet) => {
    start();
    page.documentElement.dataset['theme'] = theme;
    void styles.initialize();
    expect(sheets()).toEqual([sheet]);
  });

  it('adds the right-to-left sheet once and takes it away', () => {
    start();
    void styles.includeRTL(true);
    void styles.includeRTL(true);
    expect(sheets()).toEqual(['/rtl.css']);
    void styles.includeRTL(false);
    expect(sheets()).toEqual([]);
  });

  // After Burmese, Greek keeps both sheets while Arabic leaves only its own. English has a sheet
  // in MM but none in CZ, and Lao has none, so there the former sheet just goes.
  it.each([
    ['CZ', ['my-MM', 'ar-EG'], ['/lang.ar.css']],
    ['CZ', ['my-MM', 'el-GR'], ['/lang.my.css', '/lang.el.css']],
    ['CZ', ['vi', 'en-US'], []],
    ['MM', ['my-MM', 'en-US'], ['/lang.en.css']],
    ['CZ', ['ar-EG', 'lo-LA'], []],
  ])('in %s, after %s, has %s', async (country, languages, left) => {
    start(country);
    for (const code of languages) await speak(code);
    expect(sheets()).toEqual(left);
  });

  it('keeps the last language’s sheet when an earlier one arrives late', async () => {
    start();
    const burmese = styles.includeLangStyles('my-MM');
    // Held here because Arabic takes this link off the page before it is answered. When its load
    // arrives, the service sees that the language has changed and removes nothing.
    const [late] = links();
    await speak('ar-EG');
    late?.dispatchEvent(new Event('load'));
    await burmese;
    expect(sheets()).toEqual(['/lang.ar.css']);
  });

  it('goes on without a sheet that is not there', async () => {
    start();
    await speak('ar-EG');
    const amharic = styles.includeLangStyles('am-ET');
    // An error settles the wait just as a load does, so the former sheet still goes and the failed
    // link stays.
    answer('error');
    await amharic;
    expect(sheets()).toEqual(['/lang.am.css']);
  });
});
