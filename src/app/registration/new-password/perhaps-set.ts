import type { AccountReply } from '#app/api/security/types';
import type { FormRequest } from '../form-request';

/** A token serves once. If it is refused after a lost answer, the password is probably set: the key to say so. */
export const perhapsSet = (
  { isAnswerLost }: FormRequest,
  { errors = [], errorCodes = [] }: Pick<AccountReply, 'errors' | 'errorCodes'>,
): string | null => {
  const isUsed = [...errors, ...errorCodes].some((error) => /token|CannotActivateContact/i.test(error));
  return isAnswerLost && isUsed ? 'registration.password-perhaps-set' : null;
};
