/** Whole ones, and those that begin with the site's name. */
const ADDRESS =
  /https?:\/\/[^\s"'<>]+|(?<![a-z\d.-])[a-z\d][a-z\d.-]*\.[a-z]{2,}(?:[/?#:][^\s"'<>]*)?/gi;

/**
 * The addresses that a companion has been told. She opens no other: her persona or a page that she
 * reads may be a stranger's, who could have her put the player's words into an address of their own.
 */
export class KnownAddresses {
  private readonly known = new Set<string>();

  /** Takes note of every address in a text. */
  learn(text: string): void {
    for (const [found] of text.matchAll(ADDRESS)) {
      // Words may follow without a blank, as in Chinese, and so may the end of a sentence.
      for (const address of [found, /^[!-~]*/.exec(found)?.[0] ?? '']) {
        this.known.add(plain(address));
        this.known.add(plain(address.replace(/[^\p{L}\p{N}/=&%_-]+$/u, '')));
      }
    }
  }

  has(address: string): boolean {
    const asked = plain(address);
    return asked !== '' && this.known.has(asked);
  }
}

/** An address without what people leave out or add; empty for what is none. */
function plain(address: string): string {
  const whole = /^https?:\/\//i.test(address) ? address : `https://${address}`;
  if (!URL.canParse(whole)) return '';
  const { host, pathname, search } = new URL(whole);
  return host.replace(/^www\./, '') + pathname.replace(/\/$/, '') + search;
}
