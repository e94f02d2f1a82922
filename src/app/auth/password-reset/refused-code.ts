import type { OtpGenerationResponse } from '#app/api/security/types';
import { AlertService } from '#app/core/messages/alert-service';

const texts: Partial<Record<string, string>> = {
  cannot_send_otp: 'account.self-registration.errors.cannot_send_otp',
  resend_token_not_enough_time: 'account.login.errors-messages.resend_token_not_enough_time',
  UserNameIsNotRegistered: 'account.forgot-password.username-not-registerd',
};

/** Whether the server has sent no code, and none will go out by itself. */
export const isRefusal = (error: string): boolean => error in texts;

/** Says in the alert strip why no code was sent. `ownTexts` are the keys of a flow that words a refusal otherwise. */
export function explainRefusedCode(
  alertService: AlertService,
  { errors, errorCodes }: Pick<OtpGenerationResponse, 'errors' | 'errorCodes'>,
  ownTexts: typeof texts = {},
): void {
  const text = errors?.[0] ?? '';
  const key = ownTexts[text] ?? texts[text] ?? texts[errorCodes?.[0] ?? ''];
  if (text && !key) alertService.error(text);
  else alertService.say('error', key ?? 'shared.errors.request-failed');
}
