import { readCode } from '#shared/codedError';
import { DAILY_LIMIT, FAILURE_TEXTS } from '#shared/failureTexts';
import { type Message, msg } from '#shared/i18n/message';
import { errorMessageOf, stripIpcWrapper } from '#shared/ipc/rejection';
import { t, uiLanguage } from '../i18n/lang';
import { errorCopyText, hasErrorCopy } from './errorCopy';

const GENERIC = msg('Something went wrong. Please try again.');

/** Returns a text with a pattern that matches it, whatever its placeholders are filled with. */
function toPattern(copy: Message): readonly [copy: Message, pattern: RegExp] {
  const known = new Set<string>();
  const pattern = copy.replace(/[.*+?^$()[\]\\|]/g, '\\$&').replace(/\{(\w+)\}/g, (_, name) => {
    if (known.has(name)) return `\\k<${name}>`;
    known.add(name);
    return `(?<${name}>.+)`;
  });
  return [copy, new RegExp(`^${pattern}$`)];
}

/** Messages of the main process that contain names or vary. */
const TEMPLATES: readonly (readonly [copy: Message, pattern: RegExp])[] = [
  // Some places leave out the full stop, or add an id.
  [FAILURE_TEXTS.noCharacter, /^Character not found\b/],
  [FAILURE_TEXTS.notSignedIn, /^Not signed in$/],
  // The window can't compact texts, so don't offer it.
  [msg('Knowledge is limited to 20 entries. Delete some first.'), /^Knowledge is limited to 20\b/],
  ...Object.values(FAILURE_TEXTS).map(toPattern),
];

const UNWRITTEN_PERSONA =
  /^(?:Couldn't write the companion's personality: )?persona expansion failed: (.+)$/s;

/** Texts for a server's failures, by patterns in the message. The first match counts. */
const SERVER_FAILURES: readonly [copy: Message, patterns: readonly RegExp[]][] = [
  [
    msg('You’ve reached your limit for companion creation today. Come back tomorrow.'),
    [new RegExp(DAILY_LIMIT, 'i')],
  ],
  [
    msg('That took too long. Please try again.'),
    [
      /\b(AbortError|TimeoutError)\b/i,
      /timeout of \d+ ?ms|(the|this) operation was aborted|signal is aborted|signal timed out/i,
    ],
  ],
  [
    msg("Kez's servers are having trouble. Please try again in a moment."),
    [
      /(^|\bHTTP\s+)5\d\d\b|\bstatus( code)?:?\s*5\d\d\b/i,
      /\b(internal server error|bad gateway|service unavailable|gateway time-?out)\b/i,
    ],
  ],
];

/** Messages that only developers understand. */
const TECHNICAL: readonly RegExp[] = [
  /^(Type|Reference|Syntax|Range|Eval|URI|Aggregate|Internal)Error\b/,
  /\n\s*at /,
  /cannot (read|set) propert(y|ies) of|is not (a function|defined|iterable|a constructor)/i,
  /(undefined|null) is not|maximum call stack/i,
  /unexpected token|unexpected end of json|is not valid json|json\.parse/i,
  /^\s*[{[]/,
  /^\d{3}(\s[\w\s]*)?$|\bHTTP \d{3}\b/i,
  /\bstatus( code)?:?\s*\d{3}\b|request failed with status/i,
  /\bE[A-Z]{2,}: |ERR_[A-Z_]{3,}|fetch failed/,
  /an object could not be cloned|no handler registered for/i,
  /^(Invalid \w+|Too (small|big)): expected /,
  /^[a-z]+(_[a-z]+)+$/,
  // An id
  /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i,
  /^(undefined|null|nan|error|unknown error|\[object \w+\])$/i,
  /^Image generation failed: (HTTP|imgora)\b/,
];

interface Readable {
  text: string;
  /** The text comes from the failure itself. */
  isOriginal: boolean;
  /** The text is English, but the interface isn't. */
  isForeign?: boolean;
}

/**
 * Returns the text for a failure: its own message if it is meant for the user, or else `fallback`.
 */
export function userFacingError(error: unknown, fallback?: string): string {
  const raw = errorMessageOf(error);
  const readable = toReadable(stripIpcWrapper(raw));
  if (readable?.isOriginal) return readable.text;
  if (raw) console.warn('[userFacingError] showing plain copy for:', raw);
  return readable?.text ?? fallback ?? t(GENERIC);
}

/**
 * Returns a failure's own message; `null` unless it is meant for the user and in their language.
 */
export function userFacingDetail(error: unknown): string | null {
  const readable = toReadable(stripIpcWrapper(errorMessageOf(error)));
  if (!readable?.isOriginal || readable.isForeign) return null;
  // Fragments such as "the mod does not answer" are for the log.
  return /^\p{Ll}/u.test(readable.text) ? null : readable.text;
}

function toReadable(message: string, depth = 0): Readable | null {
  if (!message) return null;
  const personaFailure = UNWRITTEN_PERSONA.exec(message)?.[1];
  if (personaFailure) {
    const readable = toReadable(
      personaFailure.charAt(0).toUpperCase() + personaFailure.slice(1),
      depth,
    );
    // Only whole sentences are meant for the user.
    return readable?.isOriginal && !personaFailure.endsWith('.') ? null : readable;
  }
  const coded = readCode(message);
  if (coded && hasErrorCopy(coded.code)) {
    return { text: errorCopyText(coded.code, t, message), isOriginal: false };
  }

  // A placeholder would also match the code, so compare only the detail, below.
  for (const [copy, pattern] of coded ? [] : TEMPLATES) {
    const found = pattern.exec(message);
    if (!found) continue;
    const named = Object.entries(found.groups ?? {}).map(([name, it]) => [name, t(it as Message)]);
    return { text: t(copy, Object.fromEntries(named)), isOriginal: true };
  }

  const matches = (pattern: RegExp) => pattern.test(message);
  const failure = SERVER_FAILURES.find(([, patterns]) => patterns.some(matches));
  if (failure) return { text: t(failure[0]), isOriginal: false };
  if (TECHNICAL.some(matches)) return null;

  if (coded) return depth < 2 ? toReadable(coded.detail, depth + 1) : null;
  // Messages of the main process may have a translation.
  const text = t(message as Message);
  return { text, isOriginal: true, isForeign: uiLanguage() !== 'en' && text === message };
}
