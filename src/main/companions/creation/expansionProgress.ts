import type { ExpansionProgress } from '#shared/creation';

/** The sections of a persona in order, with what the user reads while each is written. */
const SECTIONS = [
  ['CORE', 'Core'],
  ['VOICE', 'Voice & samples'],
  ['EXTERNAL', 'How others see you'],
  ['INTERNAL', 'Values & needs'],
] as const;
/** The usual length of a section, and of the text before the first one. */
const SECTION_CHARS = 420;
const PREAMBLE_CHARS = 120;

const NAMES = SECTIONS.map(([name]) => name).join('|');
/** Matches a line such as "CORE" or "CORE:". Only capitals tell it from ordinary text. */
const BARE_HEADING = new RegExp(`^[ \\t]*(${NAMES})[: \\t]*$`, 'gm');
/** Matches a line that has only a section's name, as in "**CORE**", "# **1. Core:**" or "# CORE". */
const HEADING = new RegExp(`^[ \\t]*(?=[#*_\\d])[#*_\\d.) \\t]*(${NAMES})[*_: \\t]*$`, 'gim');

/** Matches the offer of more changes with which models end, in each language. */
const OFFER = new RegExp(
  `\\n\\s*\\n[*_]*(?:${[
    'let me know(?!\\p{L})',
    // The sample lines of a persona may begin like this too, so look for the changes.
    '如果[^\\n]{0,40}(?:修改|调整|更改)',
    '[^\\n]{0,40}(?:修正|変更|調整)[^\\n]{0,30}(?:ください|教えて)',
    '(?:если|дай(?:те)? знать)[^\\n]{0,60}(?:измен|правк|поправ)',
    '(?:se|si|me avis[ae]|avise-me|avísame|fammi sapere)[^\\n]{0,60}(?:cambi|ajust|mudan|alter|modif)',
  ].join('|')})[^\\n]*$`,
  'iu',
);

/** Returns a persona with its headings as "# CORE", and without what models add around it. */
export function tidyPersona(written: string): string {
  const own = written.trim().replace(OFFER, '');
  const unfenced = /^```\w*\n(.*)\n```$/s.exec(own.trim())?.[1] ?? own;
  return unfenced
    .replace(BARE_HEADING, '# $1')
    .replace(HEADING, (line, name: string) =>
      /^#+ \w+$/.test(line) ? line : `# ${name.toUpperCase()}`,
    );
}

const headerAt = (text: string, name: string) =>
  text.search(new RegExp(`^\\s*#+\\s*${name}\\b`, 'im'));

export const missingSections = (text: string): string[] =>
  SECTIONS.map(([name]) => name).filter((name) => headerAt(text, name) < 0);

/** Estimates the progress from the text that has been written so far. */
function computeExpansionProgress(written: string): ExpansionProgress {
  const text = tidyPersona(written);
  const found = SECTIONS.map(([name]) => headerAt(text, name)).filter((at) => at >= 0);
  const done = Math.max(0, found.length - 1);
  const share =
    found.length === 0
      ? Math.min(text.length / PREAMBLE_CHARS, 0.5)
      : Math.min((text.length - Math.max(...found)) / SECTION_CHARS, 0.95);
  return {
    fraction: Math.min((done + share) / SECTIONS.length, 0.97),
    section: SECTIONS[found.length - 1]?.[1] ?? 'Warming up',
  };
}

/** Calls `listener` when the progress has changed visibly. The fraction never decreases. */
export function progressReporter(listener: (progress: ExpansionProgress) => void) {
  let last: ExpansionProgress = { fraction: 0.02, section: 'Connecting' };
  listener(last);
  return (text: string): void => {
    const { fraction, section } = computeExpansionProgress(text);
    const next = { fraction: Math.max(last.fraction, fraction), section };
    if (next.fraction - last.fraction < 0.01 && section === last.section) return;
    last = next;
    listener(next);
  };
}
