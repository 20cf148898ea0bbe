// Whether a line names the word. In Chinese it counts wherever it stands; elsewhere it has to be a
// word of its own, in whatever number.

const HAN = /[\u3400-\u4dbf\u4e00-\u9fff]/;
const hasHan = (text: string) => HAN.test(text);

export interface Place {
  start: number;
  /** After the last character. */
  end: number;
}

interface Piece extends Place {
  text: string;
}

const fold = (text: string) =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase();

/** The words of a line in small letters without their accents. */
function wordsOf(line: string): Piece[] {
  const words: Piece[] = [];
  // Each letter with the marks that stand on it.
  for (const { 0: letter, index: start } of line.matchAll(/\P{M}\p{M}*/gu)) {
    const text = fold(letter);
    if (!/^[a-z0-9]+$/.test(text)) continue;
    const end = start + letter.length;
    const last = words.at(-1);
    if (last?.end === start) Object.assign(last, { text: last.text + text, end });
    else words.push({ text, start, end });
  }
  return words;
}

const MIN_HALF = 3;

/** "glass" and "glasses", "cat" and "cats". */
const isSame = (a: string, b: string) =>
  a === b || a === `${b}s` || b === `${a}s` || a === `${b}es` || b === `${a}es`;

/** Where a line names the word; null where it doesn't. */
export function findWordMatch(line: string, word: string): Place | null {
  if (hasHan(word)) return findHan(line, word);
  const said = wordsOf(line);
  const wanted = wordsOf(word).map(({ text }) => text);
  if (wanted.length === 0) return null;
  const at = said.findIndex((_, i) =>
    wanted.every((text, n) => isSame(said[i + n]?.text ?? '', text)),
  );
  const first = said[at];
  const last = said[at + wanted.length - 1];
  if (first && last) return { start: first.start, end: last.end };
  // "icecream"
  const whole = wanted.length > 1 && said.find(({ text }) => isSame(text, wanted.join('')));
  return whole ? { start: whole.start, end: whole.end } : findHalves(line, word);
}

/** Finds two words that should be one: "bath tub" for "bathtub". */
function findHalves(line: string, word: string): Place | null {
  const said = wordsOf(line);
  for (const [i, { text, start, end }] of said.entries()) {
    const next = said[i + 1];
    if (!next || !/^[\s-]$/.test(line.slice(end, next.start))) continue;
    // With shorter halves, "it's nail" would name a snail.
    const isLong = Math.min(text.length, next.text.length) >= MIN_HALF;
    if (isLong && isSame(text + next.text, fold(word))) return { start, end: next.end };
  }
  return null;
}

function findHan(line: string, word: string): Place | null {
  const kept = (text: string) =>
    [...text.matchAll(/[\u3400-\u4dbf\u4e00-\u9fffa-z0-9]/gi)].map(({ 0: sign, index }) => ({
      sign: sign.toLowerCase(),
      index,
    }));
  const signs = kept(line);
  const wanted = kept(word)
    .map(({ sign }) => sign)
    .join('');
  const at = signs
    .map(({ sign }) => sign)
    .join('')
    .indexOf(wanted);
  const first = signs[at];
  const last = signs[at + wanted.length - 1];
  return first && last ? { start: first.index, end: last.index + 1 } : null;
}

/** Whether whoever draws it gives it away. Half of "glasses" does not. */
export function saysWord(line: string, word: string): boolean {
  if (hasHan(word)) return findHan(line, word) !== null;
  const parts = wordsOf(word).map(({ text }) => `${text}(?:es|s)?`);
  const isSaid = new RegExp(`\\b${parts.join('[^a-z0-9]*')}\\b`).test(fold(line));
  return parts.length > 0 && (isSaid || findHalves(line, word) !== null);
}
