/** Matches full addresses, and those without "https://". */
const ADDRESS =
  /https?:\/\/[^\s"'<>]+|(?<![a-z\d.-])[a-z\d][a-z\d.-]*\.[a-z]{2,}(?:[/?#:][^\s"'<>]*)?/gi;

/**
 * The addresses that a companion has been told or has read. She opens no others: a stranger's page
 * could make her send the player's words there.
 */
export class KnownAddresses {
  private readonly known = new Set<string>();

  /** Adds every address in a text. */
  learn(text: string): void {
    for (const [found] of text.matchAll(ADDRESS)) {
      // Other text may follow without a space, as in Chinese, or a full stop.
      for (const address of [found, /^[!-~]*/.exec(found)?.[0] ?? '']) {
        this.known.add(normalize(address));
        this.known.add(normalize(address.replace(/[^\p{L}\p{N}/=&%_-]+$/u, '')));
      }
    }
  }

  has(address: string): boolean {
    const key = normalize(address);
    return key !== '' && this.known.has(key);
  }
}

/** Removes "https://", "www." and a last slash. Returns an empty text if it isn't an address. */
function normalize(address: string): string {
  const whole = /^https?:\/\//i.test(address) ? address : `https://${address}`;
  if (!URL.canParse(whole)) return '';
  const { host, pathname, search } = new URL(whole);
  return host.replace(/^www\./, '') + pathname.replace(/\/$/, '') + search;
}
