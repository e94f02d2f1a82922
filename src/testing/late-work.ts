import { cartOperations } from '#app/api/carts/operations';
import { answerApi } from '../../sandbox/api';
import { Refusal } from '../../sandbox/routes';
import type { Received } from '../../sandbox/server';
import type { State } from '../../sandbox/state';

/**
 * A server goes on after its gateway has given up: for so long, or until it is told to finish. It works for the outlet
 * that its user had chosen when the request was sent, and an order holds what the cart held then.
 */
export function finishLater(state: State, received: Received, delay: number): () => void {
  const isOrder = [cartOperations.createOrder.path, cartOperations.createOrders.path].includes(received.path);
  const carts = isOrder ? structuredClone(state.carts) : null;
  const user = state.accounts.find(({ user: { userName } }) => userName === 'customer')?.user;
  const { contact } = user ?? {};
  let isDone = false;
  const finish = () => {
    if (isDone) return;
    isDone = true;
    const { carts: current } = state;
    const { contact: chosen } = user ?? {};
    if (carts) state.carts = carts;
    if (user) user.contact = contact;
    try {
      answerApi(state, received, () => undefined);
    } catch (error) {
      // Nobody waits for its answer.
      if (!(error instanceof Refusal)) throw error;
    } finally {
      if (carts) state.carts = current;
      if (user) user.contact = chosen;
    }
  };
  setTimeout(finish, delay);
  return finish;
}
