import { z } from 'zod';
import type { Character } from '../character';
import type { ChatLanguage } from '../chatLanguage';
import { GAME_IDS, type GameId } from './names';

// The messages between the program and a game's bot, sent over the bot's parent port. The program
// drops bot messages that match no schema.

const GameIdSchema = z.enum(GAME_IDS);

/** Shortens a text that is too long, instead of refusing it. */
const cutAfter = (chars: number) =>
  z
    .string()
    .min(1)
    .transform((text) => text.slice(0, chars));

/** The plan of a companion who leaves by herself, for the next time. */
const goodbye = {
  nextStepHook: z.boolean().optional().catch(undefined),
  nextStepLine: z.string().optional().catch(undefined),
  nextStepGame: z
    .union([GameIdSchema, z.literal('none')])
    .optional()
    .catch(undefined),
};

const DigestLineSchema = z.object({ who: z.enum(['player', 'you', 'other']), text: z.string() });
export type DigestLine = z.infer<typeof DigestLineSchema>;

/** The last lines of a session, and how many each side has said. */
export const SessionDigestSchema = z.object({
  lines: z.array(DigestLineSchema),
  playerLines: z.int().min(0),
  selfLines: z.int().min(0),
});
export type SessionDigest = z.infer<typeof SessionDigestSchema>;

const GoalSchema = z.object({
  /** In milliseconds since 1970. */
  at: z.number(),
  text: cutAfter(300),
});
export type Goal = z.infer<typeof GoalSchema>;

const BootMarksSchema = z.record(z.string().regex(/^[a-z][a-z0-9_]{0,31}$/), z.number());

export const FromBotSchema = z.discriminatedUnion('type', [
  z.object({ type: z.literal('boot-timing'), marks: BootMarksSchema }),
  z.object({ type: z.literal('init-ack') }),
  /** The companion is in the world. */
  z.object({ type: z.literal('summon-ready') }),
  /** Sent every `ALIVE_EVERY_MS`. Without it, the bot counts as frozen. */
  z.object({ type: z.literal('alive') }),
  z.object({ type: z.literal('disconnected') }),
  z.object({ type: z.literal('connected') }),
  z.object({
    type: z.literal('error'),
    error: z.string().min(1).max(80),
    message: cutAfter(4000).optional().catch(undefined),
    endReason: z.string().max(40).optional(),
    kickCode: z
      .string()
      .regex(/^[a-z0-9_.]{1,40}$/)
      .optional()
      .catch(undefined),
    /** Whether the session continues. */
    transient: z.boolean().optional(),
  }),
  /** The model answers again after an error. */
  z.object({ type: z.literal('model-answers') }),
  /** The bot ends by itself. "quit" means that the companion chose to leave. */
  z.object({ type: z.literal('summon-stopped'), reason: z.string().max(40), ...goodbye }),
  /** The player has moved or written in the game. Sent at most every few seconds. */
  z.object({ type: z.literal('player-active') }),
  z.object({
    type: z.literal('chat'),
    text: cutAfter(4000),
    /** Whether everybody in the game has heard it. */
    inGame: z.literal(true).optional(),
    /** Whether it answers a line that the player typed in the app. */
    typed: z.literal(true).optional(),
  }),
  z.object({
    type: z.literal('action'),
    name: z.string().max(64).nullable(),
    args: z.unknown().optional(),
  }),
  /** The AI service didn't let the companion answer this. */
  z.object({ type: z.literal('declined'), said: z.string() }),
  /** A note for the companion's memory. */
  z.object({ type: z.literal('note'), text: cutAfter(2000) }),
  /** All of the companion's goals, sent whenever they change. */
  z.object({ type: z.literal('goals'), goals: z.array(GoalSchema).max(20) }),
  /** What the companion remembers of this world, sent whenever it changes. */
  z.object({ type: z.literal('world'), kept: z.record(z.string(), z.unknown()) }),
  z.object({ type: z.literal('vision-capability'), visionCapable: z.boolean() }),
  z.object({ type: z.literal('face'), expression: z.string().max(64) }),
  z.object({ type: z.literal('call-end'), ...goodbye }),
  z.object({ type: z.literal('dashboard'), snapshot: z.unknown() }),
  z.object({ type: z.literal('action-stats'), stats: z.unknown() }),
  z.object({
    type: z.literal('dst-lives'),
    respawns: z.int().min(0).max(1000),
    deaths: z.int().min(0).max(1000),
    lastDeathCause: z
      .string()
      .regex(/^[a-z0-9_]{1,32}$/)
      .nullish(),
  }),
  z.object({ type: z.literal('session-digest'), digest: SessionDigestSchema }),
  z.object({
    type: z.literal('reply-latency'),
    origin: z.enum(['game', 'app']),
    turn: z.int().min(1).max(100_000),
    ms: z.number().min(0),
    outcome: z.enum(['replied', 'silent', 'error', 'aborted']),
    via: z.enum(['say', 'action']).optional(),
  }),
  z.object({
    type: z.literal('llm-usage'),
    provider: z.string().optional(),
    model: z.string().optional(),
    usage: z.unknown(),
  }),
  z.object({ type: z.literal('request-jwt') }),
  z.object({ type: z.literal('request-chatgpt-token'), force: z.boolean().optional() }),
  z.object({
    type: z.literal('dst-listen'),
    port: z.int().min(1).max(65_535),
    token: z.string().min(8).max(128),
    respawn: z.boolean().optional(),
    nearUserid: z.string().max(64).optional(),
    /** Creates the body beside this player, or not at all. */
    follow: z.boolean().optional(),
  }),
  z.object({ type: z.literal('dst-offer-cancel') }),
]);
export type FromBot = z.infer<typeof FromBotSchema>;

/** How often a bot reports that it runs, and when it counts as frozen. */
export const ALIVE_EVERY_MS = 5000;
export const HANGS_AFTER_MS = 30_000;

/** The address and the token of the hosted service. */
export interface CloudMode {
  baseURL: string;
  authToken: string;
}

/** The user's own model: with an API key, with their ChatGPT plan, or on their computer. */
export interface LlmSection {
  provider: string;
  api_key: string;
  model?: string;
  base_url?: string;
  token_expires_at?: number;
  reasoning_effort?: string;
  vision?: boolean;
}

/** Companions' names in Kez, by those in the game. The user may write either. */
export type CompanionNames = Readonly<Record<string, string>>;

/** Everything that a bot needs to start. */
export interface BotInit {
  type: 'init';
  /** The companion's record, with the names filled into her persona. */
  character: Character;
  apiKey: string;
  game: GameId;
  /** The world to join. Each game has its own fields. */
  joinTarget: Record<string, unknown>;
  worldLabel: string | null;
  /** In milliseconds since 1970. After that, the summon has failed. */
  summonDeadlineAt: number;
  /** The time from "init-ack" to "summon-ready". */
  readyBudgetMs: number;
  packRoot: string;
  userDataDir: string;
  mc_username: string;
  preferred_name: string;
  visionMode: string;
  realisticTyping: boolean;
  chatLanguage: ChatLanguage;
  languageAdopted: boolean;
  /** Her own name in the game. */
  username: string;
  /** The game names of the other companions in the world. */
  companions: string[];
  companionNames: CompanionNames;
  initialJwt: string | null;
  cloudMode?: CloudMode;
  llm?: LlmSection;
  continuity: {
    summary: string;
    /** "system" lines report games and calls. */
    recent: { role: 'user' | 'companion' | 'system'; text: string; ts: number }[];
  } | null;
  knowledge: string;
  /** The companion's notes, formatted for prompts. */
  memory: string;
  goals: readonly Goal[];
  /** What the companion remembers of this world from earlier sessions. */
  keptOfWorld?: Record<string, unknown>;
  /** `DECLINED_LINE` in the user's language. */
  declinedLine: string;
  /** What the companion says if the AI service fails. */
  failureLine: string;
  voiceCallActive: boolean;
  faces?: true;
  facePalette?: readonly string[];
  nextStepPlan?: string | null;
  nextStepPlanNotForGame?: true;
  webSearch: { provider: string; api_key: string };
}

export type ToBot =
  | BotInit
  | { type: 'roster'; companions: string[]; companionNames: CompanionNames }
  | { type: 'stop' }
  | {
      type: 'kez-chat';
      from: string;
      text: string;
      voice: boolean;
      /** Whether the user interrupted the companion's line `cutLine`. */
      interrupted?: true;
      cutLine?: string;
    }
  | { type: 'kez-chat-observe'; from: string; text: string }
  /** The user's line from before the companion had joined. She has answered it in the app. */
  | { type: 'said-before'; text: string }
  | { type: 'voice-call'; active: boolean }
  | { type: 'voice-call-greet' }
  /** The user has interrupted the companion on a call. */
  | { type: 'voice-interrupt' }
  | { type: 'game-pause'; paused: boolean }
  | { type: 'game-mode'; mode: 'reactive' | 'proactive' }
  | { type: 'dashboard-watch'; active: boolean }
  | { type: 'jwt'; jwt: string | null }
  | {
      type: 'chatgpt-token';
      token: string | null;
      expiresAt: number | null;
      code?: string;
      error?: string;
    }
  | { type: 'backend-switch'; cloudMode: CloudMode }
  | { type: 'backend-switch'; apiKey: string; llm: LlmSection }
  | {
      type: 'dst-respawn-offer';
      ok: boolean;
      reason?: 'no_world' | 'no_host';
      nearUserid?: string;
      nearName?: string;
    };
