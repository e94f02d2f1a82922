import { randomFrom, simulateBrowser } from '../../../testing/cart-walk/environment';
import { wait, walkAll, walkTimeout } from '../../../testing/cart-walk/walks';
import { openDialog } from '../../../testing/order-walk/order-dialog';
import { type Editor, type OrderLine, OrderServer } from '../../../testing/order-walk/order-server';

const walks = 200;
const editors: readonly Editor[] = ['customer', 'distributor', 'van sales man'];
/** In milliseconds. The server has answered everything by then. */
const longEnough = 30_000;

/**
 * Customers, distributors and van sales men who change an order and save it, while the server answers late and a
 * colleague changes it, too: each press changes its own row, no row changes by itself, and what is saved is what was
 * shown.
 */
describe('random changes of an order', () => {
  simulateBrowser();

  async function walk(seed: number): Promise<void> {
    const random = randomFrom(seed);
    const editor = editors[seed % editors.length]!;
    const server = new OrderServer(editor, random);
    const { edit, save } = await openDialog(server);
    const rows = (): OrderLine[] =>
      (edit.rows() ?? []).map(({ deliveredQuantity = 0, productId, quantity }) => ({
        productId,
        quantity: editor === 'van sales man' ? deliveredQuantity : quantity,
      }));
    const say = (lines: readonly OrderLine[]) =>
      server.joined(lines).map(({ productId, quantity }) => `${productId} ${quantity}`);
    const isCounting = () => edit.missing() === 'order-details.edit.counting';

    /** What the rows have said since the server had last answered everything. */
    let said = [say(rows())];

    const press = () => {
      const before = rows();
      const pressed = Math.floor(random() * before.length);
      // The server refuses 99.
      const quantity = random() < 0.1 ? 99 : Math.floor(random() * 9);
      edit.changeLine(edit.rows()![pressed]!, quantity);
      said.push(say(before.map((row, place) => (place === pressed ? { ...row, quantity } : row))));
      expect(say(rows()).join(), `after ${quantity} in row ${pressed + 1}`).toBe(said.at(-1)?.join());
    };

    const expectAsSaid = (when: string) => {
      const now = say(rows());
      // What the server has refused is as it was before.
      const wasSaid = (row: string, place: number) => said.some((before) => before[place] === row);
      const expected = server.hasRefused ? now.filter(wasSaid) : said.at(-1);
      expect(now.join(), when).toBe(expected?.join());
      if (isCounting()) return;
      said = [now];
      server.hasRefused = false;
    };

    /** Where two have changed a line, the colleague's quantity stands. */
    const withColleague = (read: readonly OrderLine[], mine: readonly OrderLine[]) =>
      server.lines.map((theirs, place) =>
        theirs.quantity === read[place]?.quantity ? mine[place]! : theirs,
      );

    expect(edit.isOn(), 'can be changed').toBe(true);
    let read = server.lines;
    while (edit.isOn()) {
      for (let presses = 1 + random() * 6; presses > 0; presses--) {
        press();
        await wait(random() * 3000);
        expectAsSaid('without a press');
      }
      if (random() < 0.3) server.changeByColleague();
      const [seen, shown] = [edit.seen(), rows()];
      void save();
      await wait(longEnough);
      expect(isCounting(), 'asks for prices again and again').toBe(false);
      if (!edit.isOn()) {
        const wanted = shown.filter(({ quantity }) => quantity);
        // Two lines of one product may have changed places.
        expect(say(server.lines).toSorted().join(), 'saved').toBe(say(wanted).toSorted().join());
      } else if (edit.seen() === seen) expectAsSaid('not saved');
      else {
        said = [say(withColleague(read, shown))];
        expectAsSaid('opened anew with the changes of both');
        read = server.lines;
      }
    }
  }

  it('changes rows with presses only, and saves what is shown', { timeout: walkTimeout }, async () => {
    await walkAll(walks, walk);
  });
});
