/** How long the program may take for a new token. */
const PATIENCE_MS = 15_000;

interface Renewed {
  token: string | null;
  expiresAt?: number | null;
  /** Why there is none. */
  error?: Error;
}

/** A token by which a service knows the user. The program renews it, by itself or when asked. */
export class Token {
  private latest: Renewed;
  private waiting: ((renewed: Renewed) => void)[] = [];

  constructor(
    first: Renewed,
    /** Asks the program for another one. */
    private readonly ask: () => void,
  ) {
    this.latest = first;
  }

  /** Takes what the program sends. */
  renew(renewed: Renewed): void {
    this.latest = renewed;
    for (const hear of this.waiting.splice(0)) hear(renewed);
  }

  /** Another token than the one that was refused, if there is one in time. */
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
