/*
 * Checks that each order type comes back unchanged from its own search criteria.
 */
import { criteriaOfType, orderTypes, typeOfCriteria } from './order-type';

it.each(orderTypes)('shows the kind "%s" again after it has searched for it', (type) => {
  expect(typeOfCriteria(criteriaOfType(type, true))).toBe(type);
});
