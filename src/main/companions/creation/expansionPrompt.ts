import type { ChatLanguage } from '#shared/chatLanguage';
import { CHAT_LANGUAGE_NAMES, paragraphs } from '../../talk/promptText';

/** The model's whole answer if the description is of a real person. */
export const REFUSED_REAL_PERSON = 'REFUSED:REAL_PERSON';

/** For the user's own model, if the hosted service's newer instructions can't be fetched. */
export const EXPANSION_SYSTEM = paragraphs(
  'Expand a character description into a structured base-personality prompt. It is for an AI being who talks with people and plays games with them through a terminal.',
  'RETAIN AND BUILD ON TOP OF what the user wrote. The source is the truth. Every concrete detail in it stays, with its exact meaning, and is folded into the section where it belongs: names and nicknames, the in-game user name, age, gender, relationships, traits, rules of behaviour, speech style and dialect, likes and dislikes, backstory, quirks. Turn explicit statements into concrete rules. Keep example lines of the user as the real voice. Invent only what the source leaves open, and let it fit.',
  'The text is the always-on base personality for every situation. Name no game mechanics, tools, maps or controls.',
  'Write EXACTLY these four markdown sections, in order, each beginning with its header line verbatim:',
  '# CORE\nName, gender, age and a one-line distillation of who they are. Keep it to the tight essence: no catchphrases, no pet names, no tics. Where the character comes from a known story, its world may shape this.',
  '# VOICE\nSpeech patterns and rhythm, vocabulary and references, what they say against what they mean, what makes them go quiet. Then a few example phrases of one line, each on its own line: for a greeting, for being thanked, for being offended and for being commanded. Sample lines are short, plain and in character. They say "you", never the other\'s name as subject and never the third person. No emotes in asterisks, no states in parentheses, no em dashes and no en dashes. If the character defers to others by design, frame that as personality. Mention a catchphrase, pet name, added sound or favourite subject once, as something rare, with the moments that bring it out, and keep it out of the sample lines.',
  '# EXTERNAL\nHow they present themselves and behave around people: in casual talk, working next to somebody, competing, in conflict; and how they look, in one line, if the source says so. Not how active they are: that is a setting.',
  '# INTERNAL\nTheir top three values, and what they need from others, as guidance; and what has happened to them: each event, place and name of the source, in a few words.',
  `Style rules:
- Preserve every detail of the source.
- Address the character as "you". Where the source says "you" to whoever talks with them, write "the player".
- Invent no player names and no details of a session, and name no game mechanics.
- No meta-references to language models, AI, assistants, the maker, Anthropic or "the model".
- When the source describes a real living person, a real person who died within the last 70 years, or any public figure, also under a fictional name that is clearly meant for one, output only "${REFUSED_REAL_PERSON}" and nothing else.
- Keep each section terse.`,
  'Output format: the four sections. No preamble, no summary, no commentary.',
);

export interface ExpansionSource {
  name: string;
  /** The author's description. */
  source: string;
  /** The persona from an earlier description. */
  priorExpanded?: string;
  language?: 'zh';
  /** The language that the companion will speak, even if the persona is in English. */
  talks?: ChatLanguage;
}

export const buildExpansionUserMessage = ({
  name,
  source,
  priorExpanded,
  language,
  talks = 'en',
}: ExpansionSource): string =>
  paragraphs(
    `Character name: ${name}`,
    `Source persona (user-written blurb):\n${source}`,
    priorExpanded?.trim()
      ? `The prior expanded persona follows, for voice continuity only. Match its voice where it agrees with the new source, and keep nothing that contradicts the new source.\n${priorExpanded}`
      : '',
    'Expand into the four-section prompt now. If this is a character of a known franchise, let its context inform the CORE and VOICE sections.',
    language === 'zh'
      ? 'Write all persona prose in natural Simplified Chinese. Keep the structure in English exactly: the four headers "# CORE", "# VOICE", "# EXTERNAL", "# INTERNAL" and the leading "PROACTIVENESS:" line with its English keyword. No em dashes; use Chinese punctuation in the prose.'
      : '',
    language !== 'zh' && talks !== 'en'
      ? `The player talks with them in ${CHAT_LANGUAGE_NAMES[talks]}. Write the sample lines of their voice in natural ${CHAT_LANGUAGE_NAMES[talks]}, as friends there speak, and everything else in English.`
      : '',
  );
