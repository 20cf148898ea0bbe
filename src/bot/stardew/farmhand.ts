import { CodedError } from '#shared/codedError';
import { effectiveStardewName } from '#shared/playerNames';
import { MAPS } from '#shared/stardew/places';
import { pause } from '../../main/service/pause';
import { unlessAborted } from '../../main/service/unlessAborted';
import { type Arrival, type End, type FailReason, Failure } from '../body';
import { orderResult } from '../orderResult';
import { Link } from './link';
import type { ModMessage, Observation } from './messages';
import { locationPhrase, placeName } from './places';

/** The waits between attempts to reconnect. The mod keeps her body for ten seconds. */
const RETRIES_MS = [500, 1500, 3000, 4000];

/** Maps the mod's reasons for refusing her to error codes. */
const REFUSALS: Readonly<Record<string, Uppercase<string>>> = {
  NO_SAVE: 'GAME_WORLD_NOT_OPEN',
  NOT_HOST: 'STARDEW_NOT_HOST',
  FARMHAND_NO_MOD: 'STARDEW_FARMHAND_NO_MOD',
};

/** Maps the mod's messages to reasons. */
const REASONS: readonly [pattern: RegExp, reason: FailReason][] = [
  [/no path|could not reach|cannot reach|no known route|stuck|no walkable/, 'no_path'],
  [/gave up/, 'timeout'],
  [/no .* in the inventory|nothing edible|cannot afford|costs|no seeds/, 'missing_materials'],
  [/bag is full|inventory is full|chest is full|cannot be|only hand things/, 'refused'],
  [
    /nothing|nearby|in sight|no chest|any chest|called|cannot see|is gone|not in a shop/,
    'target_not_found',
  ],
];

const reasonOf = (detail: string): FailReason =>
  REASONS.find(([pattern]) => pattern.test(detail))?.[1] ?? 'error';

/** Replaces the game's names for maps in a message of the mod: "arrived in Farm at (3,2)". */
const withPlaces = (detail: string): string =>
  detail
    .replace(
      /\b(arrived|already|stay) in (.+?)(?: at \(\d+,\d+\)|(?=;)|$)/g,
      (_, before, map) => `${before} ${locationPhrase(map)}`,
    )
    .replace(
      /\bthe ways out lead to (.+)$/,
      (_, maps) => `the ways out lead to ${maps.split(', ').map(placeName).join(', ')}`,
    )
    .replace(/\bcalled (\w+)(?=;)/, (known, map) =>
      MAPS.includes(map) ? `called ${placeName(map)}` : known,
    )
    .replace(/^\w+(?= (?:does not sell|has nothing for sale))/, placeName)
    .replace(/\bway out of ([^:]+)/, (_, map) => `way out of ${placeName(map)}`)
    .replace(
      /\broute from (.+?) to (.+)$/,
      (_, from, to) => `route from ${placeName(from)} to ${placeName(to)}`,
    );

/** The mod's message when the night interrupts something. She leaves the world until morning. */
const NIGHT = 'the day is ending';

const WORLD_CLOSED: End = {
  error: 'GAME_WORLD_NOT_OPEN',
  message: 'The farm was closed.',
  endReason: 'world_closed',
};

/** Her body on the farm, which our mod creates and moves. */
export class Farmhand {
  observation: Observation | undefined;
  private readonly link: Link;
  private readonly end = new AbortController();
  private morning = () => {};
  private isNight = false;
  /** How many nights have passed. */
  nights = 0;
  /** Whether she was sent to a place to wait there, since she last had to stop. */
  isSentAway = false;
  private isComingBack = false;
  /** Pending at night, while she is out of the world. Deeds wait for it. */
  private day: Promise<void> = Promise.resolve();

  constructor(
    private readonly arrival: Arrival,
    private readonly hear: (message: ModMessage) => void,
  ) {
    const { port, token } = arrival.init.joinTarget;
    const address = { port: Number(port), token: String(token) };
    this.link = new Link(
      address,
      (message) => this.handle(message),
      () => void this.comeBack(),
    );
  }

  async enter(): Promise<void> {
    try {
      await this.link.open();
    } catch (error) {
      const why = (error as Error).message;
      throw new CodedError('GAME_NOT_ANSWERING', `the mod in the game does not answer (${why})`);
    }
    try {
      await this.spawn();
    } catch (error) {
      this.link.close();
      throw error;
    }
    await this.look();
  }

  private async spawn(): Promise<void> {
    const { joinTarget, character } = this.arrival.init;
    const name = effectiveStardewName(character);
    const { appearance } = joinTarget;
    const { ok, detail, error } = await this.link.ask('spawn', {
      name,
      companion: character.id,
      appearance,
    }).result;
    if (!ok) throw new CodedError(REFUSALS[error ?? ''] ?? 'GAME_NOT_ANSWERING', detail);
  }

  private handle(message: ModMessage): void {
    if (message.t === 'obs') this.observation = message.obs;
    else if (message.t === 'result') {
      // Note this at once, as the morning can follow immediately.
      if (message.detail === NIGHT) this.sleep();
    } else if (message.t === 'save' && !message.save.loaded) this.endWith(WORLD_CLOSED);
    else if (message.t === 'despawned') this.handleDespawn(message.reason);
    else if (message.t === 'day_started') {
      this.nights++;
      this.wake();
    }
    this.hear(message);
  }

  private handleDespawn(reason: string): void {
    const end: End = {
      error: 'STARDEW_FARMHAND_NO_MOD',
      message: 'Somebody joined the farm who plays without the Kez mod.',
    };
    this.endWith(reason.includes('without the Kez mod') ? end : WORLD_CLOSED);
  }

  private endWith(end: End): void {
    if (this.end.signal.aborted) return;
    this.end.abort();
    this.link.close();
    this.arrival.senses.ended(end);
  }

  private async comeBack(): Promise<void> {
    const { senses } = this.arrival;
    // If the connection breaks again, the running loop handles it.
    if (this.end.signal.aborted || this.isComingBack) return;
    this.isComingBack = true;
    senses.connected(false);
    for (const ms of RETRIES_MS) {
      await pause(ms, this.end.signal).catch(() => {});
      if (this.end.signal.aborted) return;
      try {
        await this.link.open();
        await this.spawn();
        this.isComingBack = false;
        this.wake(); // it is day: she can't reconnect at night
        return senses.connected(true);
      } catch {
        // The game may be busy for a moment.
      }
    }
    this.endWith(WORLD_CLOSED);
  }

  /**
   * Carries out a command. Rejects with the reason if it fails. After a night, it starts again. With
   * `noteDone`, it returns an empty text then, so that the caller can ask for the rest. `noteDone`
   * gets the number that an interrupted command has done.
   */
  async do(
    name: string,
    args: object,
    signal: AbortSignal,
    noteDone?: (count: number) => void,
  ): Promise<string> {
    const { nights } = this;
    for (;;) {
      signal.throwIfAborted();
      // If the night came on her way to bed, she needn't go there any more.
      if (name === 'sleep' && (this.isNight || this.nights > nights)) return 'the day has ended';
      await unlessAborted(this.day, signal);
      signal.throwIfAborted();
      const { id, result } = this.link.ask('cmd', { name, args });
      void result.then(({ done = 0 }) => noteDone?.(done));
      const cancel = () => void this.link.ask('cancel', { target: id });
      signal.addEventListener('abort', cancel, { once: true });
      try {
        const { ok, detail } = await orderResult(result, signal);
        await this.look();
        if (ok) return this.rephrase(detail);
        if (detail !== NIGHT) throw new Failure(reasonOf(detail), this.rephrase(detail));
        if (noteDone) return '';
      } finally {
        signal.removeEventListener('abort', cancel);
      }
    }
  }

  /** Updates the observation, as the next step depends on what has changed. */
  private async look(): Promise<void> {
    const { obs } = await this.link.ask('observe').result;
    if (obs) this.observation = obs;
  }

  private sleep(): void {
    if (this.isNight) return;
    this.isNight = true;
    this.day = new Promise((resolve) => {
      this.morning = resolve;
    });
  }

  private wake(): void {
    this.isNight = false;
    this.morning();
  }

  /** Carries out a command that ends at once. */
  async order(name: string, args: object = {}): Promise<string> {
    const { ok, detail } = await this.link.ask('cmd', { name, args }).result;
    if (!ok) throw new Failure(reasonOf(detail), this.rephrase(detail));
    return this.rephrase(detail);
  }

  /** Stops her body at once, also on its way to bed. It no longer follows the player. */
  stand(): void {
    this.isSentAway = false;
    void this.link.ask('cancel');
    void this.order('unfollow').catch(() => {});
  }

  /** Returns a message of the mod with her names for places, the tools and the player. */
  private rephrase(detail: string): string {
    const farmer = this.observation?.host.name.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
    return withPlaces(detail)
      .replace(/\b(\w+)\([^)]*\)/g, '$1')
      .replace(/\bgoTo\b/, 'go to')
      .replace(' (SeedShop)', '')
      .replace(/\. Call unfollow to stop for good|\. Use chest$|; use a #N handle.*/, '')
      .replace(
        new RegExp(`(^|; |\\b(?:following|to|reach) )${farmer}(?!\\p{L})`, 'gu'),
        (_, before) => before + this.arrival.init.preferred_name,
      );
  }

  say(text: string): void {
    void this.link.ask('say', { text });
  }

  async leave(): Promise<void> {
    this.end.abort();
    await this.link.ask('despawn').result;
    this.link.close();
  }
}
