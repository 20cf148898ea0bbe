/** So much fits into a bubble, which stands for so long. */
const BUBBLE_BYTES = 160;
const BUBBLE_MS = 2500;

const size = (text: string) => Buffer.byteLength(text);

/** Cuts what she says where words end, or at least letters. */
export function bubblesOf(line: string): string[] {
  // The game reads no escaped letters.
  const words = line.replace(/[\p{Cc}\p{Cs}]+/gu, ' ').trim();
  const bubbles: string[] = [];
  let bubble = '';
  const end = () => {
    if (bubble.trim()) bubbles.push(bubble.trim());
    bubble = '';
  };
  for (const word of words.match(/\S+\s*/g) ?? []) {
    if (size(bubble + word.trimEnd()) > BUBBLE_BYTES) end();
    if (size(word.trimEnd()) <= BUBBLE_BYTES) {
      bubble += word;
      continue;
    }
    for (const { segment } of new Intl.Segmenter().segment(word)) {
      if (size(bubble + segment) > BUBBLE_BYTES) end();
      bubble += segment;
    }
  }
  end();
  return bubbles;
}

/** Says what she has to say, one bubble after the other. */
export class Voice {
  private free = 0;

  constructor(private readonly show: (text: string) => void) {}

  say(line: string): void {
    for (const bubble of bubblesOf(line)) {
      const at = Math.max(this.free, Date.now());
      this.free = at + BUBBLE_MS;
      setTimeout(() => this.show(bubble), at - Date.now());
    }
  }
}
