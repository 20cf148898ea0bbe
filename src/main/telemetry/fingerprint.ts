import { createHash } from 'node:crypto';

/** Longer texts only slow down the patterns. */
const TEXT_MAX = 16_384;
const FRAMES = 3;

interface ErrorParts {
  name: string;
  message: string;
  stack: string;
}

/** Returns the name, message and stack of any thrown value. */
export function errorParts(thrown: unknown): ErrorParts {
  const parts = (name: string, message: string, stack = '') => ({
    name,
    message: message.slice(0, TEXT_MAX),
    stack: stack.slice(0, TEXT_MAX),
  });
  if (thrown instanceof Error) {
    return parts(thrown.name || 'Error', String(thrown.message), String(thrown.stack ?? ''));
  }
  if (typeof thrown === 'string') return parts('StringError', thrown);
  const { name, message, stack } = (thrown ?? {}) as Record<string, unknown>;
  return parts(
    typeof name === 'string' ? name : 'NonError',
    typeof message === 'string' ? message : asText(thrown),
    typeof stack === 'string' ? stack : '',
  );
}

function asText(value: unknown): string {
  try {
    return JSON.stringify(value) ?? String(value);
  } catch {
    return String(value);
  }
}

/** Returns the name if it looks like an error class, otherwise "Error". */
export const cleanErrorName = (name: string): string =>
  /^[A-Za-z_$][\w$]{0,63}$/.test(name) ? name : 'Error';

const FRAME = /([\w.-]{1,80}\.(?:[cm]?[jt]sx?|node))((?::\d+){0,2})\)?\s*$/;

const framesOf = (stack: string) =>
  stack
    .split('\n')
    .map((line) => line.trim())
    .filter((line) => line.startsWith('at '));

/** Returns the file, line and column where an error was thrown, without the folder. */
export function topFrame(stack: string): string | null {
  for (const frame of framesOf(stack)) {
    const place = FRAME.exec(frame);
    if (place) return `${place[1]}${place[2]}`;
  }
  return null;
}

/**
 * Returns a hash that ignores quoted texts, numbers and folders, so that similar errors share it.
 */
export function errorFingerprint({ name, message, stack }: ErrorParts): string {
  const pattern = message
    .replace(/(["'`]).*?\1/g, '$1_$1')
    .replace(/\b[0-9a-f]{8,}\b/gi, '_')
    .replace(/\d+/g, '0')
    .slice(0, 200);
  const frames = framesOf(stack)
    .slice(0, FRAMES)
    .map((frame) => {
      const [callee = ''] = frame.slice('at '.length).split(' (');
      return `${/[/\\]/.test(callee) ? '' : callee}@${FRAME.exec(frame)?.[1] ?? ''}`;
    });
  return createHash('sha256')
    .update(`${name}|${pattern}|${frames.join('>')}`)
    .digest('hex')
    .slice(0, 12);
}
