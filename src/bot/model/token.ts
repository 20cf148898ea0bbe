/** How long the program may take for a new token. */
const PATIENCE_MS = 15_000;

interface Renewed {
  token: string | null;
  expiresAt?: number | null;
  /** Why there is no token. */
  error?: Error;
}

/**
 * A token that identifies the user to a service. The program renews it regularly, and on request.
 */
export class Token {
  private latest: Renewed;
  private waiting: ((renewed: Renewed) => void)[] = [];

  constructor(
    first: Renewed,
    /** Asks the program for a new token. */
    private readonly ask: () => void,
  ) {
    this.latest = first;
  }

  /** Stores a token that the program has sent. */
  renew(renewed: Renewed): void {
    this.latest = renewed;
    for (const resolve of this.waiting.splice(0)) resolve(renewed);
  }

  /** Returns a valid token. If `refused` is the current one, it asks for a new one. */
  async get({ refused }: { refused?: string } = {}): Promise<{ token: string }> {
    const { token, expiresAt } = this.latest;
    const isUsable = token && token !== refused && (expiresAt ?? Infinity) > Date.now();
    const { token: latest, error } = isUsable ? this.latest : await this.next();
    if (error) throw error;
    return { token: latest ?? '' };
  }

  private next(): Promise<Renewed> {
    return new Promise((resolve) => {
      const late = setTimeout(() => resolve(this.latest), PATIENCE_MS);
      this.waiting.push((renewed) => {
        clearTimeout(late);
        resolve(renewed);
      });
      this.ask();
    });
  }
}
