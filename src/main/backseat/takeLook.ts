import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { app } from 'electron';
import type { BackseatTick, TickKind } from '#shared/backseat/session';
import type { ChatMessage } from '#shared/chatMessage';
import type { SpeechContext } from '#shared/chatTurn';
import { endCallFromCompanion, isCallActive, liveCallsNow } from '../calls/registry';
import { getCharacter } from '../companions/characters';
import { shortName } from '../companions/names';
import { speak } from '../conversation/speak';
import { remember } from '../conversation/tools/remember';
import { search } from '../conversation/tools/search';
import type { ChatTool } from '../conversation/tools/tool';
import { visit } from '../conversation/tools/visit';
import { runChatTurn, runNextTurn, runTurn } from '../conversation/turns';
import { readRecent } from '../history/transcript';
import type { ContentBlock } from '../models/types';
import { prewarmTts } from '../voice/speak/prewarm';
import { lookNote, recentOpeners } from './lookNote';
import type { ControlTurn } from './session';

const MAX_TOKENS: Readonly<Record<TickKind, number>> = { user: 400, start: 80, jolt: 45, idle: 45 };
/** No retries: the page repeats a failed first look with a fresh picture. */
const START_LOOK = { timeoutMs: 12_000, maxRetries: 0 };
/** Older pictures are no longer shown for comparison. */
const LAST_PICTURE_MAX_AGE_MS = 600_000;
const REMEMBER_COOLDOWN_MS = 180_000;
/** How many recent chat lines the companion reads at least. */
const RECENT_ROWS = 12;
/** After a greeting within this time, the companion doesn't say hello again. */
const GREETED_MS = 60_000;

export interface Picture {
  url: string;
  at: number;
  /** The title of the shared window at that time. */
  label: string | undefined;
}

export type Say = (row: ChatMessage, speech?: SpeechContext) => Promise<void>;

interface LookDetails {
  tick: BackseatTick;
  /** Replaces the usual note, for example with a report. */
  reason: string | undefined;
  /** What the companion saw when she last spoke. */
  lastPicture: Picture | null;
  lastSpokeAt: number;
  resumedAfterMs: number | null;
}

interface LookContext {
  characterId: string;
  control: ControlTurn | undefined;
  clipTool: ChatTool;
  /** Whether the companion may search the web. She may if she knows which game it is. */
  canSearch: boolean;
  /** Receives each line of the companion. */
  say: Say;
}

/** Shows the companion the user's screen, and lets her comment on it. */
export async function takeLook(
  look: LookDetails,
  looker: LookContext,
  signal: AbortSignal,
): Promise<void> {
  const { tick, lastPicture, reason } = look;
  const { characterId, control, clipTool, canSearch, say } = looker;
  const { kind } = tick;
  saveForDevelopment(kind, tick.grid).catch(() => {});
  const isUser = kind === 'user';
  const onCall = isCallActive(characterId);
  if (onCall) prewarmTts();
  const isRecent = lastPicture && Date.now() - lastPicture.at <= LAST_PICTURE_MAX_AGE_MS;
  const before = isRecent ? lastPicture : null;
  const [peers, rows] = await Promise.all([
    onCall ? othersOnCall(characterId) : [],
    readRecent(characterId, RECENT_ROWS).catch((): ChatMessage[] => []),
  ]);
  const spokeAt = rows.findLast(({ role }) => role === 'companion')?.ts ?? 0;
  const hasGreeted = Date.now() - spokeAt < GREETED_MS;
  const openers = recentOpeners(rows);
  const note = reason ?? lookNote({ ...tick, ...agesOf(look, before), hasGreeted, openers });
  // The first look waits until the companion has finished her greeting.
  const run = isUser ? runChatTurn : kind === 'start' ? runNextTurn : runTurn;
  const { endCall } = await run(characterId, (turn) =>
    speak(
      {
        characterId,
        surface: onCall ? 'call' : 'chat',
        peers,
        note: [note, ...(control?.notes ?? [])].join('\n\n'),
        isAwaited: isUser && reason === undefined,
        rows: RECENT_ROWS,
        pictures: [before?.url, tick.grid].flatMap(pictureOf),
        tools: [
          clipTool,
          rememberTool(characterId, isUser),
          ...(control ? [control.tool] : []),
          ...(canSearch ? [search, visit] : []),
        ],
        maxTokens: MAX_TOKENS[kind],
        isBrief: !isUser,
        limits: kind === 'start' ? START_LOOK : undefined,
        deliver: say,
      },
      AbortSignal.any([signal, turn]),
    ),
  );
  if (endCall) endCallFromCompanion(characterId);
}

const secondsSince = (at: number): number => (Date.now() - at) / 1000;

const agesOf = ({ lastSpokeAt, resumedAfterMs }: LookDetails, before: Picture | null) => ({
  secondsSinceLine: lastSpokeAt ? secondsSince(lastSpokeAt) : null,
  secondsSincePicture: before && secondsSince(before.at),
  resumedAfterS: resumedAfterMs === null ? null : resumedAfterMs / 1000,
});

const dataOf = (url: string): string => /^data:image\/\w+;base64,(.+)$/s.exec(url)?.[1] ?? '';

const pictureOf = (url = ''): ContentBlock[] => {
  const data = dataOf(url);
  if (!data) return [];
  return [{ type: 'image', source: { type: 'base64', media_type: 'image/jpeg', data } }];
};

/** Saves the picture in the folder `KEZ_DEV_LOOKS` of a development run. */
async function saveForDevelopment(kind: TickKind, url: string): Promise<void> {
  const folder = !app.isPackaged && process.env.KEZ_DEV_LOOKS;
  if (!folder) return;
  await mkdir(folder, { recursive: true });
  await writeFile(join(folder, `grid-${kind}-latest.jpg`), dataOf(url), 'base64');
}

async function othersOnCall(characterId: string): Promise<string[]> {
  const others = liveCallsNow().filter((call) => call.characterId !== characterId);
  const found = await Promise.all(others.map((call) => getCharacter(call.characterId)));
  return found.flatMap((other) => (other ? [shortName(other.name)] : []));
}

/** When each companion last saved a memory during a share. */
const notedAt = new Map<string, number>();

/**
 * Lets the companion save memories: always when she answers the user, rarely when she only looks.
 */
const rememberTool = (characterId: string, isAnswer: boolean): ChatTool => ({
  ...remember,
  run: async (input, turn) => {
    const since = Date.now() - (notedAt.get(characterId) ?? 0);
    if (!isAnswer && since < REMEMBER_COOLDOWN_MS) {
      return 'Not saved: you noted something down a moment ago.';
    }
    notedAt.set(characterId, Date.now());
    return remember.run(input, turn);
  },
});
