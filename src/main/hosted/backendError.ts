import { CodedError } from '#shared/codedError';

interface Refused {
  error: { message: string; status?: number };
  /** Rows tell it here, files in the error. */
  status?: number;
}

/** What the backend's client says went wrong. Without a status, nobody answered. */
export const backendError = (
  code: Uppercase<string>,
  { error, status = error.status }: Refused,
  detail = error.message,
): CodedError =>
  new CodedError(code, detail, { cause: status ? { status } : { code: 'OUT_OF_REACH' } });
