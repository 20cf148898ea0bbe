/*
 * Reduces event properties to what may be sent. sanitize is the strict base, and
 * sanitizeDiagnostic builds on it, replacing three known fields with longer, redacted texts.
 * personPropsFor works apart from them and accepts only answers from the fixed lists.
 */
import { redact } from './redact';

export type Props = Readonly<Record<string, unknown>>;
export type EventProps = Record<string, string | number | boolean | null>;

const TEXT_MAX = 200;
const LONG_TEXT_MAX = 2048;

/** Keeps only short plain values with plain names. */
export function sanitize(props: Props): EventProps {
  const clean: EventProps = {};
  for (const [key, value] of Object.entries(props)) {
    // Also drops keys that begin with a dollar sign, such as the $set_once that personPropsFor
    // returns, so that result can't be passed through here.
    if (!/^[a-z0-9_]+$/.test(key)) continue;
    if (typeof value === 'string') clean[key] = value.slice(0, TEXT_MAX);
    else if (value === null || typeof value === 'number' || typeof value === 'boolean') {
      clean[key] = value;
    }
  }
  return clean;
}

/** Also keeps longer texts about the failure, without personal data. */
export function sanitizeDiagnostic(props: Props): EventProps {
  const clean = sanitize(props);
  const { error_message, stderr_tail, stdout_tail } = props;
  if (typeof error_message === 'string') {
    // Replaces the unredacted 200 characters that sanitize kept. Redacting comes before cutting,
    // since a key or path cut in half might no longer be recognised.
    clean.error_message = redact(error_message).slice(0, LONG_TEXT_MAX);
  }
  // Output is cut from the front, because its last lines are the ones nearest to the failure.
  if (typeof stderr_tail === 'string')
    clean.stderr_tail = redact(stderr_tail).slice(-LONG_TEXT_MAX);
  if (typeof stdout_tail === 'string')
    clean.stdout_tail = redact(stdout_tail).slice(-LONG_TEXT_MAX);
  return clean;
}

const ATTRIBUTION_EVENT = 'onboarding_attribution';
const ATTRIBUTION_DETAIL_EVENT = 'onboarding_attribution_detail';

export const ATTRIBUTION_SOURCES = [
  'google_search',
  'youtube_creator',
  'ad',
  'reddit',
  'ai_assistant',
  'friend',
  'other',
];

export const ATTRIBUTION_DETAILS: Readonly<Record<string, readonly string[]>> = {
  ai_assistant: ['chatgpt', 'google_ai', 'copilot', 'perplexity', 'claude', 'other_ai'],
  google_search: ['searched_name', 'searched_topic', 'not_sure'],
};

/** Returns permanent properties of the person: how they heard of the program. */
export function personPropsFor(event: string, { source, heard_from_detail }: Props): object {
  if (typeof source !== 'string') return {};
  if (event === ATTRIBUTION_EVENT && ATTRIBUTION_SOURCES.includes(source)) {
    return { $set_once: { attribution_source: source } };
  }
  // A source without a list of details, such as reddit, gives undefined here and so no property.
  const isDetail =
    event === ATTRIBUTION_DETAIL_EVENT &&
    ATTRIBUTION_DETAILS[source]?.includes(String(heard_from_detail));
  return isDetail ? { $set_once: { attribution_detail: heard_from_detail } } : {};
}
