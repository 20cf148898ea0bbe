import { errorMessageOf, stripIpcWrapper } from './ipc/rejection';

interface More {
  /** Whom it concerns, in square brackets after the code, where the page names them. */
  about?: string;
  cause?: unknown;
}

/**
 * A failure that others tell by its code, with a detail for people. The message begins with the
 * code, since nothing else of an error reaches a page.
 */
export class CodedError extends Error {
  constructor(
    readonly code: Uppercase<string>,
    detail = '',
    { about, cause }: More = {},
  ) {
    super(`${code}${about ? `[${about}]` : ''}${detail && `: ${detail}`}`, { cause });
  }
}

/** The code of any failure: ours, also in a page, or the system's, as "ENOENT". */
export function codeOf(error: unknown): string | undefined {
  const { code } = (error ?? {}) as { code?: unknown };
  return typeof code === 'string' ? code : readCode(stripIpcWrapper(errorMessageOf(error)))?.code;
}

/** Takes apart a message like `SOME_CODE`, `SOME_CODE: detail` or `SOME_CODE[name]: detail`. */
export function readCode(message: string): { code: string; detail: string } | null {
  const parts = /^([A-Z][A-Z0-9_]{2,})(?:\[[^\]\n]*\])?(?::\s*(.*))?$/s.exec(message);
  return parts?.[1] ? { code: parts[1], detail: parts[2]?.trim() ?? '' } : null;
}
