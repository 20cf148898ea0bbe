const IPC_WRAPPER = /^Error invoking remote method '[^']*':\s*/;
const CLASS_PREFIX = /^((?:[A-Za-z_$][\w$]*)?Error):\s*/;

const BUILTIN_JS_ERRORS = new Set([
  'TypeError',
  'ReferenceError',
  'SyntaxError',
  'RangeError',
  'EvalError',
  'URIError',
  'AggregateError',
  'InternalError',
]);

/**
 * Whether errors of this class are bugs in the program. Their class name then stays in the message.
 */
export const isProgramFault = (className: string): boolean => BUILTIN_JS_ERRORS.has(className);

/** Returns the message of any thrown value. */
export function errorMessageOf(thrown: unknown): string {
  if (typeof thrown !== 'object') return String(thrown ?? '');
  return String((thrown as { message?: unknown } | null)?.message ?? '');
}

/** Removes what Electron adds to a handler's message. */
export function stripIpcWrapper(message: string): string {
  let text = message.trim();
  for (let pass = 0; pass < 16; pass++) {
    const inner = text
      .replace(IPC_WRAPPER, '')
      .replace(CLASS_PREFIX, (prefix, name) => (isProgramFault(name) ? prefix : ''));
    if (inner === text) break;
    text = inner;
  }
  return text.trim();
}

/** Returns the error of a failed request with the handler's own message. */
export function unwrapIpcRejection(thrown: unknown): Error {
  const message = stripIpcWrapper(errorMessageOf(thrown));
  if (thrown instanceof Error) {
    try {
      thrown.message = message;
      return thrown;
    } catch {
      // The message is read-only, so create a new error.
    }
  }
  return new Error(message);
}
