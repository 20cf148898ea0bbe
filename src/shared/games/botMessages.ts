import { z } from 'zod';
import type { Character } from '../character';
import type { ChatLanguage } from '../chatLanguage';
import { GAME_IDS, type GameId } from './names';

// What the program and a game's bot say to each other, on the bot's parent port. The program parses
// what a bot says; a message that fits none of these is dropped.

const GameIdSchema = z.enum(GAME_IDS);

/** A text of which the end may be lost, rather than all of it. */
const cutAfter = (chars: number) =>
  z
    .string()
    .min(1)
    .transform((text) => text.slice(0, chars));

/** What a companion who leaves by herself wants to do next time. */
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

/** The end of what was said in a session, and how much each of them said. */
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
/** What a companion has set her mind on in a game. */
export type Goal = z.infer<typeof GoalSchema>;

const BootMarksSchema = z.record(z.string().regex(/^[a-z][a-z0-9_]{0,31}$/), z.number());

export const FromBotSchema = z.discriminatedUnion('type', [
  z.object({ type: z.literal('boot-timing'), marks: BootMarksSchema }),
  z.object({ type: z.literal('init-ack') }),
  /** The companion is in the world. */
  z.object({ type: z.literal('summon-ready') }),
  /** Said every `ALIVE_EVERY_MS`, so that a bot that hangs is noticed. */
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
    /** The session survives it. */
    transient: z.boolean().optional(),
  }),
  /** Her model answers again, after such trouble. */
  z.object({ type: z.literal('model-answers') }),
  /** The bot ends by itself: "quit" when the companion chose to leave. */
  z.object({ type: z.literal('summon-stopped'), reason: z.string().max(40), ...goodbye }),
  z.object({ type: z.literal('chat'), text: cutAfter(4000) }),
  z.object({
    type: z.literal('action'),
    name: z.string().max(64).nullable(),
    args: z.unknown().optional(),
  }),
  /** A note for her memory, which only the main process writes. */
  z.object({ type: z.literal('note'), text: cutAfter(2000) }),
  /** All her goals, whenever they change. */
  z.object({ type: z.literal('goals'), goals: z.array(GoalSchema).max(20) }),
  /** All that she wants to find again in this world, whenever it changes. */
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
    /** Beside that player, in whatever part of the world they are, or nowhere. */
    follow: z.boolean().optional(),
  }),
  z.object({ type: z.literal('dst-offer-cancel') }),
]);
export type FromBot = z.infer<typeof FromBotSchema>;

/** How often a bot says that it lives, and how long it may be silent before it counts as hanging. */
export const ALIVE_EVERY_MS = 5000;
export const HANGS_AFTER_MS = 30_000;

/** Where the hosted service answers a bot. */
export interface CloudMode {
  baseURL: string;
  authToken: string;
}

/** A model behind the user's own key, their ChatGPT plan, or on their machine. */
export interface LlmSection {
  provider: string;
  api_key: string;
  model?: string;
  base_url?: string;
  token_expires_at?: number;
  reasoning_effort?: string;
  vision?: boolean;
}

/** All that a bot needs to begin. */
export interface BotInit {
  type: 'init';
  /** The companion's whole record, with the names put into her persona. */
  character: Character;
  apiKey: string;
  game: GameId;
  /** What she joins; each game has its own. */
  joinTarget: Record<string, unknown>;
  worldLabel: string | null;
  /** In milliseconds since 1970; the summon has failed by then. */
  summonDeadlineAt: number;
  /** From "init-ack" to "summon-ready". */
  readyBudgetMs: number;
  packRoot: string;
  userDataDir: string;
  mc_username: string;
  preferred_name: string;
  visionMode: string;
  realisticTyping: boolean;
  chatLanguage: ChatLanguage;
  languageAdopted: boolean;
  /** The game names of the other companions in the same game. */
  companions: string[];
  initialJwt: string | null;
  cloudMode?: CloudMode;
  llm?: LlmSection;
  continuity: {
    summary: string;
    /** "system" tells of a game or a call between their lines. */
    recent: { role: 'user' | 'companion' | 'system'; text: string; ts: number }[];
  } | null;
  knowledge: string;
  /** What she has noted down, as prompts show it. */
  memory: string;
  goals: readonly Goal[];
  /** What she kept of this world the last time, as she told it. */
  keptOfWorld?: Record<string, unknown>;
  voiceCallActive: boolean;
  faces?: true;
  facePalette?: readonly string[];
  nextStepPlan?: string | null;
  nextStepPlanNotForGame?: true;
  webSearch: { provider: string; api_key: string };
}

export type ToBot =
  | BotInit
  | { type: 'roster'; companions: string[] }
  | { type: 'stop' }
  | {
      type: 'kez-chat';
      from: string;
      text: string;
      voice: boolean;
      /** Said over her line `cutLine`. */
      interrupted?: true;
      cutLine?: string;
    }
  | { type: 'kez-chat-observe'; from: string; text: string }
  | { type: 'voice-call'; active: boolean }
  | { type: 'voice-call-greet' }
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
