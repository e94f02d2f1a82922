import { cartOperations } from '#app/api/carts/operations';
import { answerApi } from '../../sandbox/api';
import { Refusal } from '../../sandbox/routes';
import type { Received } from '../../sandbox/server';
import type { State } from '../../sandbox/state';

/**
 * A server goes on after its gateway has given up: for so long, or until it is told to finish. An order holds what
 * the cart held when it was sent.
 */
export function finishLater(state: State, received: Received, delay: number): () => void {
  const isOrder = [cartOperations.createOrder.path, cartOperations.createOrders.path].includes(received.path);
  const carts = isOrder ? structuredClone(state.carts) : null;
  let isDone = false;
  const finish = () => {
    if (isDone) return;
    isDone = true;
    const { carts: current } = state;
    if (carts) state.carts = carts;
    try {
      answerApi(state, received, () => undefined);
    } catch (error) {
      // Nobody waits for its answer.
      if (!(error instanceof Refusal)) throw error;
    } finally {
      if (carts) state.carts = current;
    }
  };
  setTimeout(finish, delay);
  return finish;
}
