/*
 * Builds the client's icons from the drawings of the `lucide-static` package, and later puts some
 * of them into the built page. The tables say which drawing goes under which names, and which
 * names go into the page. `makeIcons` gathers everything in two maps, one for single files and one
 * for sprite symbols, and writes only at the end. `inlineIcons` reads the small sprite that
 * `makeIcons` left on disk, so `makeIcons` has to run first.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { writeChanged, writeFolder } from './written-files.ts';

/** Icon of the package → the names under which the client and the server know it. */
const icons: Record<string, string[]> = {
  angry: ['terrible-emoji'],
  'arrow-left': ['back'],
  'arrow-right': ['arrow-right-checkout'],
  banknote: ['check-cash-order'],
  bell: ['notifications'],
  bookmark: ['saved-icon'],
  'building-2': ['group-account'],
  calendar: ['calendar', 'calendar-icon', 'calendar_today'],
  'chart-column': ['performance', 'sdip'],
  check: [
    'check',
    'check-white',
    'agree',
    'Make-Default',
    'confirmed-delivery.tick',
    'confirmed-icon',
    'cleared-icon',
  ],
  'check-check': ['agree-double'],
  'chevron-down': ['arrow-down', 'arrow-down-icon', 'down'],
  'chevron-left': ['arrow-left'],
  'chevron-right': ['arrow-right', 'arrow-right-thin', 'forward'],
  'chevron-up': ['arrow-up', 'up-arrow-icon'],
  'circle-alert': [
    'error',
    'error-red',
    'order-error',
    'cart-validation-error',
    'payment-failed',
    'activation-expiry-error',
  ],
  'circle-help': ['icon-faq'],
  'clipboard-check': ['confirmed-orders', 'icon-confirmed-order'],
  'clipboard-list': ['new-order-icon', 'order-summary', 'check-status'],
  clock: ['reminder'],
  'credit-card': ['Pay_With_Card', 'pay-default'],
  crown: ['rewards'],
  download: ['download', 'export'],
  ellipsis: ['Ellipsis'],
  eye: ['eye', 'vector-eye'],
  'eye-off': ['eye-hide'],
  'file-down': ['download-invoice'],
  'file-text': ['invoice-standard', 'invoice-credit', 'billing-document', 'account-view'],
  files: ['saved', 'checklist-label'],
  'folder-check': ['folder-green'],
  frown: ['bad-emoji'],
  globe: ['world'],
  'graduation-cap': ['tutor'],
  heart: ['ic-favourite-solid', 'ic-favourite-outline'],
  history: ['ic-history'],
  hourglass: ['ic-ongoing', 'pending-icon', 'open-icon'],
  info: ['info', 'icon_information_white', 'moq_pickup_info'],
  'layout-grid': ['grid'],
  laugh: ['awesome-emoji'],
  list: ['list'],
  'loader-circle': ['spinner'],
  lock: ['lock', 'locked'],
  'log-out': ['logout'],
  mail: ['email', 'email-invoice'],
  'map-pin': ['location', 'location_on', 'address', 'delivery_location'],
  maximize: ['expand-full-screen'],
  meh: ['so-so-emoji'],
  medal: ['tier'],
  menu: ['menu'],
  'message-circle': ['telegram', 'Brevanto-value-0'],
  minus: ['minus'],
  monitor: ['display'],
  newspaper: ['news'],
  package: ['in-stock-icon', 'qty-delivered'],
  'package-check': ['total-delivered', 'delivered', 'delivered-icon'],
  'package-open': ['pickup_order'],
  pencil: ['edit', 'editicon', 'editicon-bold'],
  phone: ['phone', 'icon-phone'],
  plus: ['plus'],
  'receipt-text': ['orders', 'invoice-receipt-icon'],
  recycle: ['return-empties'],
  'refresh-cw': ['refresh'],
  'repeat-2': ['repeat'],
  search: ['search'],
  send: ['placed-icon'],
  settings: ['settings', 'ic_forceupdate_settings'],
  'shopping-basket': ['basket', 'purchase'],
  'sliders-horizontal': ['filters', 'icon_filter'],
  'shield-check': ['Brevanto-value-2'],
  smartphone: ['mobile'],
  smile: ['good-emoji'],
  star: ['choice', 'featured', 'icon-rewards-green', 'icon-rewards-amber', 'icon-rewards-red'],
  store: ['pickup_address', 'customer-portal'],
  tag: ['promotions', 'icon-promotions', 'icons_promo', 'promo-info', 'sell', 'Brevanto-value-1'],
  target: ['promotion-tracking', 'slab-Target-Icon'],
  'thumbs-up': ['thumb-icon'],
  'ticket-percent': ['voucher-cash'],
  'trash-2': ['delete'],
  'trending-up': ['order-volume', 'total-value', 'ic-total-value'],
  'triangle-alert': ['careful', 'warning', 'warning-mass', 'exclamation-circle'],
  truck: ['truck', 'Group-3332', 'on-the-way-icon', 'Brevanto-value-3'],
  upload: ['upload-file'],
  user: ['profile'],
  'user-plus': ['self-reg'],
  users: ['account-management'],
  warehouse: ['supplier', 'ic-supplier', 'distributor'],
  wrench: ['rewards-maintenance-icon'],
  x: ['close', 'close-icon', 'close-ng', 'cancelled-icon'],
};

/** Icons that are filled instead of outlined. */
const solid = ['ic-favourite-solid'];

/** What the sign-in page, the frame and the home page show. The page comes with it, so that it needs no request of its own. */
const inPage = [
  ...[
    'menu',
    'close',
    'back',
    'basket',
    'notifications',
    'settings',
    'rewards',
    'self-reg',
    'truck',
    'phone',
  ],
  ...['arrow-down', 'arrow-up', 'arrow-right-thin', 'search', 'logout', 'Ellipsis', 'careful', 'icon-faq'],
  ...['new-order-icon', 'orders', 'group-account', 'order-summary', 'promotions', 'promotion-tracking'],
  ...['saved', 'performance', 'news', 'account-view', 'billing-document', 'email', 'confirmed-orders'],
  ...['repeat', 'profile', 'lock', 'eye', 'eye-hide', 'check', 'world', 'location'],
  ...['placed-icon', 'pending-icon', 'confirmed-icon', 'delivered-icon', 'minus', 'plus'],
  ...['arrow-left', 'arrow-right', 'choice'],
  ...['Brevanto-value-0', 'Brevanto-value-1', 'Brevanto-value-2', 'Brevanto-value-3'],
];

/** Pictures in colour that are asked for by an icon's path. */
const pictures: Record<string, string> = {
  'cart-empty.colored': 'crate-empties',
  congratulations: 'art-truck',
  'congratulations.colored': 'art-truck',
  'congratulations-2.colored': 'art-truck',
  'order-success': 'art-truck',
  'resent-success-icon': 'art-truck',
  'not-found': 'art-spilled',
  'illustration-distributor': 'crate-pilsner',
  'product-placeholder': 'product-placeholder',
};

/**
 * The parent of the folder of this module, so the working directory doesn't matter. It ends with a
 * slash, which is why the paths below add none after it.
 */
const root = new URL('..', import.meta.url).pathname;
const target = `${root}src/assets/static/svg`;
/**
 * The two exported functions share this path: one writes the sprite, the other reads it.
 */
const pageSprite = `${root}src/assets/static/page-icons.svg`;

/** Writes one file per name, and a sprite with all of them for the icon control. */
export function makeIcons(): void {
  // The key is the file name, so a name listed twice keeps only its last content.
  const files = new Map<string, string>();
  // The key here is the bare name, without `.svg`, because the list for the page looks symbols up
  // by it.
  const symbols = new Map<string, string>();
  for (const [icon, names] of Object.entries(icons)) {
    // An icon that the package lacks throws here, before anything is written.
    const source = readFileSync(`${root}node_modules/lucide-static/icons/${icon}.svg`, 'utf8');
    // Keeps only what stands inside the outer tag. The search for `>` starts at `<svg`, so a
    // comment before it does no harm: `<!-- a --><svg width="24"><path/></svg>` gives `<path/>`.
    const shapes = source
      .slice(source.indexOf('>', source.indexOf('<svg')) + 1, source.lastIndexOf('</svg>'))
      .trim();
    for (const name of names) {
      // This goes by name, not by icon: `heart` serves both favourites, and only
      // `ic-favourite-solid` is filled.
      const fill = solid.includes(name) ? 'currentColor' : 'none';
      files.set(
        `${name}.svg`,
        `<svg xmlns="http://www.w3.org/2000/svg" width="24" height="24" viewBox="0 0 24 24" fill="${fill}" ` +
          `stroke="currentColor" stroke-width="2" stroke-linecap="round" stroke-linejoin="round">${shapes}</svg>\n`,
      );
      // Unlike the file, the symbol carries no fill or stroke. It inherits them from the element
      // that shows it, which has to set them. `menu` gets the id `icon-menu`.
      symbols.set(name, `<symbol id="icon-${name}" viewBox="0 0 24 24">${shapes}</symbol>`);
    }
  }
  // Pictures are copied as they are and become files only, so no sprite can show them. They come
  // after the icons and would replace one of the same name.
  for (const [name, picture] of Object.entries(pictures)) {
    files.set(`${name}.svg`, readFileSync(`${root}src/assets/static/images/${picture}.svg`, 'utf8'));
  }
  writeFolder(target, files);
  writeChanged(`${root}src/assets/static/icons.svg`, sprite([...symbols.values()]));
  // A name without a symbol adds nothing and raises no error, so whatever is listed for the page
  // has to stand in `icons` too, not in `pictures`.
  writeChanged(pageSprite, sprite(inPage.map((name) => symbols.get(name) ?? '')));
}

/**
 * Line breaks go together with the spaces around them, so each tag of a drawing has to stand on
 * one line: a break between two attributes would leave no space there. `display="none"` keeps the
 * sprite itself from being drawn or taking up room, while its symbols can still be referred to by
 * id.
 */
const sprite = (symbols: string[]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" id="icons" display="none">${symbols.join('')}</svg>\n`.replace(
    /\s*\n\s*/g,
    '',
  );

/** Puts the icons of the frame into the built page. */
export function inlineIcons(output: string): void {
  const page = readFileSync(`${output}/index.html`, 'utf8');
  // The replacement is a function because `replace` would read signs such as `$&` in a plain text
  // as patterns. A page without `</body>` stays as it was, and a second run on the same page would
  // add the sprite again.
  writeFileSync(
    `${output}/index.html`,
    page.replace('</body>', () => `${readFileSync(pageSprite, 'utf8')}</body>`),
  );
}
