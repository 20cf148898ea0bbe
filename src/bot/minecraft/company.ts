import type { Bot } from 'mineflayer';
import type { Entity } from 'prismarine-entity';
import type { BotInit } from '#shared/games/botMessages';
import type { Speaker } from '../body';
import { guestName } from '../guests';
import type { Kept } from './kept';
import type { Vec3 } from './libraries';

const AWAY_MS = 180_000;

/** The other people in the world. One of them is the player who called her. */
export class Company {
  /** What she calls the player, whatever the name in the game. */
  readonly playerLabel: string;
  /** The player's name in the game; `undefined` if the world's owner is unknown. */
  readonly playerName: string | undefined;
  private pose = '';
  private activeAt = Date.now();
  /** Where the player was last seen. */
  lastSeen: Vec3 | undefined;
  /** When the player last died. */
  diedAt = 0;

  constructor(
    private readonly bot: Pick<Bot, 'players' | 'username' | 'entity'>,
    { joinTarget, preferred_name }: Pick<BotInit, 'joinTarget' | 'preferred_name'>,
    private readonly kept: Pick<Kept, 'companions'>,
  ) {
    const { owner, mc_username } = joinTarget;
    this.playerLabel = preferred_name;
    this.playerName = String(owner || mc_username || '') || undefined;
  }

  /** The player's body, if in sight. */
  get player(): Entity | undefined {
    const name = this.playerName;
    return name === undefined ? undefined : this.bodyOf(name);
  }

  /** All other people in sight, by their names in the game. */
  get others(): [name: string, body: Entity][] {
    return Object.values(this.bot.players).flatMap(({ username, entity }) =>
      entity && entity !== this.bot.entity ? [[username, entity]] : [],
    );
  }

  bodyOf(name: string): Entity | undefined {
    return this.bot.players[name]?.entity ?? undefined;
  }

  whoIs(name: string): Speaker {
    if (this.kept.companions.includes(name)) return 'companion';
    return name === this.playerName ? 'player' : 'stranger';
  }

  /** The names of all other people in the world, in sight or not. */
  get names(): string[] {
    return Object.keys(this.bot.players).filter((name) => name !== this.bot.username);
  }

  hasGuests(name?: string): boolean {
    // Lines that may be forged count as a guest's, whatever the name.
    if (name !== undefined) return this.names.includes(name);
    return this.names.some((one) => this.whoIs(one) === 'stranger');
  }

  /** Returns what she calls somebody. */
  call(name: string): string {
    const who = this.whoIs(name);
    return who === 'player' ? this.playerLabel : who === 'stranger' ? guestName(name) : name;
  }

  /** Notes where the player is, and whether they have moved. */
  look(): void {
    const { player } = this;
    if (!player) return;
    const { position, yaw, pitch } = player;
    const pose = [position.x, position.y, position.z, yaw, pitch].join();
    if (pose !== this.pose) this.noteActivity();
    this.pose = pose;
    this.lastSeen = position.clone();
  }

  /** Notes that the player moves or speaks. */
  noteActivity(): void {
    this.activeAt = Date.now();
  }

  /** Whether the player is out of sight, or hasn't moved or spoken for minutes. */
  get isAway(): boolean {
    return !this.player || Date.now() - this.activeAt > AWAY_MS;
  }
}
