/** How long a bubble is shown. */
const BUBBLE_MS = 2500;

const size = (text: string) => Buffer.byteLength(text);

/** Splits a line into speech bubbles of at most `maxBytes`, between words where possible. */
export function bubblesOf(line: string, maxBytes: number): string[] {
  // The game can't read escaped characters.
  const words = line.replace(/[\p{Cc}\p{Cs}]+/gu, ' ').trim();
  const bubbles: string[] = [];
  let bubble = '';
  const end = () => {
    if (bubble.trim()) bubbles.push(bubble.trim());
    bubble = '';
  };
  for (const word of words.match(/\S+\s*/g) ?? []) {
    if (size(bubble + word.trimEnd()) > maxBytes) end();
    if (size(word.trimEnd()) <= maxBytes) {
      bubble += word;
      continue;
    }
    for (const { segment } of new Intl.Segmenter().segment(word)) {
      if (size(bubble + segment) > maxBytes) end();
      bubble += segment;
    }
  }
  end();
  return bubbles;
}

/** Shows a companion's lines, one bubble after the other. */
export class Voice {
  private free = 0;

  constructor(
    private readonly maxBytes: number,
    private readonly show: (text: string, whisperTo?: string) => void,
  ) {}

  say(line: string, whisperTo?: string): void {
    for (const bubble of bubblesOf(line, this.maxBytes)) {
      const at = Math.max(this.free, Date.now());
      this.free = at + BUBBLE_MS;
      setTimeout(() => this.show(bubble, whisperTo), at - Date.now());
    }
  }
}
