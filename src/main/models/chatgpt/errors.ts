import { CodedError } from '#shared/codedError';

/** Refusals that another try won't change. */
const TERMINAL = new Set<string>([
  'CHATGPT_SIGNED_OUT',
  'CHATGPT_PLAN_DISABLED',
  'CHATGPT_USAGE_LIMIT',
  'CHATGPT_NOT_ELIGIBLE',
  'CHATGPT_FORBIDDEN',
  'CHATGPT_UNSUPPORTED',
  'CHATGPT_AUTH_REJECTED',
  'CHATGPT_REQUEST_REJECTED',
]);

/** Why an account can't answer. */
export class ChatgptError extends CodedError {
  readonly terminal: boolean;

  constructor(
    override readonly code: `CHATGPT_${Uppercase<string>}`,
    detail: string,
    /** The service's own error code, if it is a known one. */
    readonly apiCode?: string,
  ) {
    super(code, detail);
    this.terminal = TERMINAL.has(code);
  }
}
