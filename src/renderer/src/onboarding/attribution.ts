import { type Message, msg } from '#shared/i18n/message';
import { kez } from '../link/kez';

const ASKED_KEY = 'kez.attributionAsked.v1';

type Options = readonly { value: string; label: Message }[];

/** The answers to how the user heard of Kez. */
export const ATTRIBUTION_OPTIONS: Options = [
  { value: 'google_search', label: msg('Google search') },
  { value: 'youtube_creator', label: msg('YouTube or a creator') },
  { value: 'ad', label: msg('An ad') },
  { value: 'reddit', label: msg('Reddit') },
  { value: 'ai_assistant', label: msg('ChatGPT or another AI') },
  { value: 'friend', label: msg('A friend') },
  { value: 'other', label: msg('Other') },
];

/** Answers with a follow-up question, by the line that asks it. */
export const ATTRIBUTION_DETAILS = {
  heardAi: {
    source: 'ai_assistant',
    options: [
      { value: 'chatgpt', label: msg('ChatGPT') },
      { value: 'google_ai', label: msg('Google (AI Overview or Gemini)') },
      { value: 'copilot', label: msg('Copilot') },
      { value: 'perplexity', label: msg('Perplexity') },
      { value: 'claude', label: msg('Claude') },
      { value: 'other_ai', label: msg('Other') },
    ],
  },
  heardGoogle: {
    source: 'google_search',
    options: [
      { value: 'searched_name', label: msg('I searched for Kez by name') },
      { value: 'searched_topic', label: msg('I searched for something like AI gaming companion') },
      { value: 'not_sure', label: msg('Not sure') },
    ],
  },
} as const satisfies Record<string, { source: string; options: Options }>;

type DetailLine = keyof typeof ATTRIBUTION_DETAILS;

export const detailLineOf = (source: string): DetailLine | undefined =>
  (Object.keys(ATTRIBUTION_DETAILS) as DetailLine[]).find(
    (line) => ATTRIBUTION_DETAILS[line].source === source,
  );

/** Tells whether to ask. The question is asked once per computer, even if it isn't answered. */
export function shouldAskAttribution(): boolean {
  try {
    return localStorage.getItem(ASKED_KEY) !== '1';
  } catch {
    return true;
  }
}

export function markAttributionAsked(): void {
  try {
    localStorage.setItem(ASKED_KEY, '1');
  } catch {
    // If storing fails, the question may be asked again.
  }
}

export const trackAttribution = (source: string) => kez.track('onboarding_attribution', { source });

export const trackAttributionDetail = (line: DetailLine, heard_from_detail: string) =>
  kez.track('onboarding_attribution_detail', {
    source: ATTRIBUTION_DETAILS[line].source,
    heard_from_detail,
  });
