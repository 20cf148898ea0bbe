import { createHash } from 'node:crypto';

/** Longer texts gain nothing, and cost time in every pattern. */
const TEXT_MAX = 16_384;
const FRAMES = 3;

interface ErrorParts {
  name: string;
  message: string;
  stack: string;
}

/** Any thrown value as an error's name, message and stack. */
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

/** A name that can only be a class of errors, never a text with something in it. */
export const cleanErrorName = (name: string): string =>
  /^[A-Za-z_$][\w$]{0,63}$/.test(name) ? name : 'Error';

const FRAME = /([\w.-]{1,80}\.(?:[cm]?[jt]sx?|node))((?::\d+){0,2})\)?\s*$/;

const framesOf = (stack: string) =>
  stack
    .split('\n')
    .map((line) => line.trim())
    .filter((line) => line.startsWith('at '));

/** The file, line and column that an error came from, without the folder. */
export function topFrame(stack: string): string | null {
  for (const frame of framesOf(stack)) {
    const place = FRAME.exec(frame);
    if (place) return `${place[1]}${place[2]}`;
  }
  return null;
}

/** The same for errors that differ only in what they quote, in numbers and in folders. */
export function errorFingerprint({ name, message, stack }: ErrorParts): string {
  const gist = message
    .replace(/(["'`]).*?\1/g, '$1_$1')
    .replace(/\b[0-9a-f]{8,}\b/gi, '_')
    .replace(/\d+/g, '0')
    .slice(0, 200);
  const frames = framesOf(stack)
    .slice(0, FRAMES)
    .map((frame) => {
      const [called = ''] = frame.slice('at '.length).split(' (');
      return `${/[/\\]/.test(called) ? '' : called}@${FRAME.exec(frame)?.[1] ?? ''}`;
    });
  return createHash('sha256')
    .update(`${name}|${gist}|${frames.join('>')}`)
    .digest('hex')
    .slice(0, 12);
}
