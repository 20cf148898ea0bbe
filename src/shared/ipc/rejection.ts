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

/** Whether an error of this class tells of a mistake in the program, which a reader should see. */
export const isProgramFault = (className: string): boolean => BUILTIN_JS_ERRORS.has(className);

/** The message of any thrown value. */
export function errorMessageOf(thrown: unknown): string {
  if (typeof thrown !== 'object') return String(thrown ?? '');
  return String((thrown as { message?: unknown } | null)?.message ?? '');
}

/** What the handler said, without what its way to the page put in front. */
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

/** The error of a failed request, with the handler's own message. */
export function unwrapIpcRejection(thrown: unknown): Error {
  const message = stripIpcWrapper(errorMessageOf(thrown));
  if (thrown instanceof Error) {
    try {
      thrown.message = message;
      return thrown;
    } catch {
      // Its message can't be written: a new error takes its place.
    }
  }
  return new Error(message);
}
