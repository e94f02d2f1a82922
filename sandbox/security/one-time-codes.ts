import type { OtpGenerationResponse } from '#app/api/security/types';

/** The code in every message that the stand-in "sends". */
export const sentCode = '123456';

interface CodeRecord {
  expiresAt: number;
  checksLeft: number;
  /** Further codes that can be asked for before the user has to wait. */
  sendsLeft: number;
  nextSendAt: number;
}

export interface CodesState {
  codes: Record<string, CodeRecord>;
  codeLimits: { sends: number; checks: number; validSeconds: number; waitSeconds: number };
}

export const seedCodes = (): CodesState => ({
  codes: {},
  codeLimits: { sends: 3, checks: 4, validSeconds: 300, waitSeconds: 300 },
});

/** Sends a code, unless the limit is reached and the waiting time is not over. `owner` names purpose and user. */
export function sendCode({ codes, codeLimits }: CodesState, owner: string): OtpGenerationResponse {
  const now = Date.now();
  const before = codes[owner];
  const isWaitOver = !before || (before.sendsLeft === 0 && before.nextSendAt <= now);
  const sendsLeft = isWaitOver ? codeLimits.sends : before.sendsLeft;
  if (sendsLeft === 0) return describe(codes[owner], 'Invalid_Generation_OTP_Attempt');
  codes[owner] = {
    expiresAt: now + codeLimits.validSeconds * 1000,
    checksLeft: codeLimits.checks,
    sendsLeft: sendsLeft - 1,
    nextSendAt: sendsLeft === 1 ? now + codeLimits.waitSeconds * 1000 : now,
  };
  return describe(codes[owner]);
}

interface WrongCode {
  error: 'Invalid_Token' | 'Reached_Max_Attempts';
  totalVerificationAttemptsLeft: number;
}

/** Nothing when the code is right; it is used up then. Too many wrong ones block new codes too. */
export function checkCode(state: CodesState, owner: string, code: string | null): WrongCode | undefined {
  const record = state.codes[owner];
  if (!record) return { error: 'Invalid_Token', totalVerificationAttemptsLeft: state.codeLimits.checks };
  if (record.checksLeft > 0 && record.expiresAt > Date.now() && code === sentCode) {
    delete state.codes[owner];
    return undefined;
  }
  if (record.checksLeft === 1) {
    record.sendsLeft = 0;
    record.nextSendAt = Date.now() + state.codeLimits.waitSeconds * 1000;
  }
  record.checksLeft = Math.max(record.checksLeft - 1, 0);
  return {
    error: record.checksLeft > 0 ? 'Invalid_Token' : 'Reached_Max_Attempts',
    totalVerificationAttemptsLeft: record.checksLeft,
  };
}

function describe(record: CodeRecord | undefined, refusal?: string): OtpGenerationResponse {
  const timeOf = (moment = 0) => new Date(moment).toISOString();
  return {
    succeeded: !refusal,
    ...(!refusal && { statusMessage: 'OTP_Generated_Successfully' }),
    errors: refusal ? [refusal] : [],
    errorCodes: [],
    otpValidity: timeOf(record?.expiresAt),
    totalGenerationAttemptsLeft: record?.sendsLeft ?? 0,
    nextPossibleGenerationAttempt: timeOf(record?.nextSendAt),
  };
}
