import { type Arrival, type Body, Failure, type Speaker, type Tool } from './body';
import { isGuestIn } from './guests';

const STEPS_A_SECOND = 2;
const DEN_STICKS = 6;

/** Waits this long, unless the signal aborts. */
const spend = (seconds: number, signal: AbortSignal) =>
  new Promise<void>((resolve, reject) => {
    const stop = () => {
      clearTimeout(timer);
      reject(signal.reason);
    };
    const timer = setTimeout(() => {
      signal.removeEventListener('abort', stop);
      resolve();
    }, seconds * 1000);
    signal.addEventListener('abort', stop, { once: true });
  });

const several = (count: number, thing: string) => `${count} ${thing}${count === 1 ? '' : 's'}`;

/**
 * A text-only game for tests: a meadow along a brook with things to collect and a friend. Places
 * are steps along the brook.
 */
export class Meadow {
  /** Everything that was said there. */
  readonly talk: string[] = [];
  readonly things = new Map([
    ['clover', { count: 20, at: 1 }],
    ['stick', { count: 12, at: 20 }],
    ['apple', { count: 3, at: -15 }],
    ['feather', { count: 1, at: 40 }],
  ]);
  readonly friendHas = new Map<string, number>();
  readonly guestsHave = new Map<string, number>();
  friend = { name: 'Sam', at: 0, isAway: false };
  guests: string[] = [];
  /** The apples in Sam's basket. */
  basket = 5;
  den = 0;
  /** Whether each `fetch` was for the player. */
  readonly fetchedForPlayer: boolean[] = [];
  private at = 3;
  private readonly bag = new Map<string, number>();
  private isFollowing = true;
  private senses: Arrival['senses'] | undefined;

  readonly join = async ({ init, program, senses }: Arrival): Promise<Body> => {
    this.senses = senses;
    this.friend.name = init.preferred_name;
    program.mark('spawn');
    return {
      guide:
        'This is a meadow along a brook, on a mild afternoon. Nothing here can hurt you. You can fetch what lies about, give it to somebody, and build a den of sticks.',
      tools: this.tools,
      scene: () => this.scene(),
      ...(init.visionMode === 'continuous' && {
        glance: async () => ({
          text: 'a brook',
          picture: { media_type: 'image/jpeg', data: 'YnJvb2s=' },
        }),
      }),
      say: (line, whisperTo) =>
        void this.talk.push(`Mira${whisperTo ? ` to ${whisperTo}` : ''}: ${line}`),
      stand: () => {
        const wasFollowing = this.isFollowing;
        this.isFollowing = false;
        return () => {
          this.isFollowing ||= wasFollowing;
        };
      },
      isWaiting: () => !this.isFollowing,
      isAlone: () => this.friend.isAway,
      playerPlace: () => [this.friend.at],
      hasGuests: (name) => isGuestIn(this.guests, name),
      leave: async () => void this.talk.push('(Mira has left)'),
    };
  };

  say(text: string, speaker: Speaker = 'player', name = this.friend.name): void {
    this.talk.push(`${name}: ${text}`);
    this.senses?.heard(speaker, name, text);
  }

  whisper(text: string, speaker: Speaker = 'player', name = this.friend.name): void {
    this.senses?.heard(speaker, name, text, true);
  }

  happens(what: string, when: 'once' | 'soon' | 'later'): void {
    this.talk.push(`(${what})`);
    this.senses?.noticed(what, when);
  }

  close(): void {
    const message = 'Sam went home';
    this.senses?.ended({ error: 'GAME_WORLD_NOT_OPEN', message, endReason: 'world_closed' });
  }

  private get place(): number {
    return this.isFollowing ? this.friend.at : this.at;
  }

  private async walk(to: number, signal: AbortSignal): Promise<void> {
    const from = this.place;
    const seconds = Math.abs(to - from) / STEPS_A_SECOND;
    await spend(seconds, signal);
    this.at = to;
  }

  private add(to: Map<string, number>, thing: string, count: number): void {
    to.set(thing, (to.get(thing) ?? 0) + count);
  }

  private readonly tools: Tool[] = [
    {
      name: 'fetch',
      kind: 'deed',
      description: 'Pick things up and put them into your bag.',
      needsPermission: false,
      input: { thing: { type: 'string' }, count: { type: 'integer' } },
      required: ['thing'],
      onPlanned: (_input, isForPlayer) => void this.fetchedForPlayer.push(isForPlayer),
      run: async (input, signal) => {
        const thing = String(input.thing).replace(/s$/, '');
        const count = Number(input.count ?? 1);
        const lying = this.things.get(thing);
        if (!lying?.count) throw new Failure('target_not_found', `no ${thing} lies on the meadow`);
        await this.walk(lying.at, signal);
        for (let got = 0; got < count; got++) {
          if (!lying.count) {
            throw new Failure('partial', `there were only ${several(got, thing)}, which you have`);
          }
          await spend(2, signal);
          lying.count--;
          this.add(this.bag, thing, 1);
        }
        return `you have ${several(this.bag.get(thing) ?? 0, thing)} now`;
      },
    },
    {
      name: 'give',
      kind: 'deed',
      description: 'Hand something from your bag to somebody.',
      input: { thing: { type: 'string' }, count: { type: 'integer' }, to: { type: 'string' } },
      required: ['thing'],
      isForOthers: ({ to }) => to !== undefined && to !== this.friend.name,
      concernsPlayer: true,
      isQuick: ({ thing }) => Boolean(this.bag.get(String(thing))),
      // The feather is the player's.
      needsPermission: ({ thing }) => thing === 'feather' && this.bag.has('feather'),
      run: async (input, signal) => {
        const thing = String(input.thing).replace(/s$/, '');
        const has = this.bag.get(thing) ?? 0;
        const count = Math.min(Number(input.count ?? has), has);
        if (!count) throw new Failure('missing_materials', `you have no ${thing}`);
        await this.walk(this.friend.at, signal);
        this.add(this.bag, thing, -count);
        const { to = this.friend.name } = input;
        this.add(to === this.friend.name ? this.friendHas : this.guestsHave, thing, count);
        return `${to} has the ${several(count, thing)}`;
      },
    },
    {
      name: 'build_den',
      kind: 'deed',
      description: `Build a den here, of ${DEN_STICKS} sticks from your bag.`,
      needsPermission: false,
      run: async (_input, signal) => {
        while (this.den < DEN_STICKS) {
          if (!this.bag.get('stick')) {
            throw new Failure('missing_materials', `it needs ${DEN_STICKS - this.den} more sticks`);
          }
          await spend(4, signal);
          this.add(this.bag, 'stick', -1);
          this.den++;
        }
        return 'the den stands';
      },
    },
    {
      name: 'come',
      kind: 'deed',
      isUrgent: true,
      description: 'Come over to the player.',
      needsPermission: false,
      run: async (_input, signal) => {
        await this.walk(this.friend.at, signal);
        return `you are with ${this.friend.name}`;
      },
    },
    {
      name: 'basket',
      kind: 'deed',
      description: 'Take an apple out of the basket, which is the friend’s.',
      run: async () => {
        this.basket--;
        this.add(this.bag, 'apple', 1);
        return 'you have the apple';
      },
    },
    {
      name: 'peek',
      kind: 'deed',
      description: 'Look into the basket.',
      needsPermission: false,
      informs: () => true,
      run: async () => `there are ${several(this.basket, 'apple')} in it`,
    },
    {
      name: 'follow',
      kind: 'moment',
      description: `Stay beside the player, whenever you are not busy.`,
      needsPermission: false,
      run: () => {
        this.isFollowing = true;
        return `you follow ${this.friend.name}`;
      },
    },
  ];

  private scene(): string {
    const { friend, place } = this;
    const whereabouts = (at: number) => {
      const steps = Math.round(Math.abs(at - place));
      return steps < 2 ? 'right here' : `${steps} steps ${at > place ? 'up' : 'down'} the brook`;
    };
    const lying = [...this.things].flatMap(([thing, { count, at }]) =>
      count ? `${several(count, thing)} ${whereabouts(at)}` : [],
    );
    const bag = [...this.bag].flatMap(([thing, count]) => (count ? several(count, thing) : []));
    return [
      `${friend.name}: ${friend.isAway ? 'nowhere to be seen' : whereabouts(friend.at)}.`,
      this.isFollowing ? `You follow ${friend.name}.` : '',
      `Around you: ${lying.join(', ')}.`,
      this.den ? `The den: ${this.den} of ${DEN_STICKS} sticks.` : '',
      `Your bag: ${bag.join(', ') || 'empty'}.`,
    ]
      .filter(Boolean)
      .join('\n');
  }
}
