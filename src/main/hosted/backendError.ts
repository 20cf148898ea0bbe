import { CodedError } from '#shared/codedError';

interface FailedRequest {
  error: { message: string; status?: number };
  /** Requests for rows have the status here, those for files have it in `error`. */
  status?: number;
}

/** Converts an error of the backend's client. Without a status, the backend was unreachable. */
export const backendError = (
  code: Uppercase<string>,
  { error, status = error.status }: FailedRequest,
  detail = error.message,
): CodedError =>
  new CodedError(code, detail, { cause: status ? { status } : { code: 'OUT_OF_REACH' } });
