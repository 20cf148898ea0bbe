import { errorMessageOf, stripIpcWrapper } from './ipc/rejection';

interface ErrorDetails {
  /** The companion that it concerns. Added in square brackets after the code. */
  about?: string;
  cause?: unknown;
}

/**
 * An error with a code for the program and a detail for people. The message starts with the code,
 * because a page gets nothing else.
 */
export class CodedError extends Error {
  constructor(
    readonly code: Uppercase<string>,
    detail = '',
    { about, cause }: ErrorDetails = {},
  ) {
    super(`${code}${about ? `[${about}]` : ''}${detail && `: ${detail}`}`, { cause });
  }
}

/** Returns an error's code: our own, even in a page, or the system's, such as "ENOENT". */
export function codeOf(error: unknown): string | undefined {
  const { code } = (error ?? {}) as { code?: unknown };
  return typeof code === 'string' ? code : readCode(stripIpcWrapper(errorMessageOf(error)))?.code;
}

/** Splits a message such as `SOME_CODE`, `SOME_CODE: detail` or `SOME_CODE[name]: detail`. */
export function readCode(message: string): { code: string; detail: string } | null {
  const parts = /^([A-Z][A-Z0-9_]{2,})(?:\[[^\]\n]*\])?(?::\s*(.*))?$/s.exec(message);
  return parts?.[1] ? { code: parts[1], detail: parts[2]?.trim() ?? '' } : null;
}
