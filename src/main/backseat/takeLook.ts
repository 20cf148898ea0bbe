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
/** The page takes the first look once more when it fails, with a fresh picture. */
const START_LOOK = { timeoutMs: 12_000, maxRetries: 0 };
/** An older picture tells nothing of the one now. */
const LAST_PICTURE_MAX_AGE_MS = 600_000;
const REMEMBER_COOLDOWN_MS = 180_000;
/** The least of the chat that goes with a look. */
const RECENT_ROWS = 12;
/** A greeting on a call is the hello to the screen, too. */
const GREETED_MS = 60_000;

export interface Picture {
  url: string;
  at: number;
  /** The title that the screen had. */
  label: string | undefined;
}

export type Say = (row: ChatMessage, speech?: SpeechContext) => Promise<void>;

interface Look {
  tick: BackseatTick;
  /** Tells her what it is about, in place of the note on a look. */
  reason: string | undefined;
  /** What she saw when she last spoke. */
  lastPicture: Picture | null;
  lastSpokeAt: number;
  resumedAfterMs: number | null;
}

interface Looker {
  characterId: string;
  control: ControlTurn | undefined;
  clipTool: ChatTool;
  /** She can look things up: she knows which game it is. */
  searches: boolean;
  /** Takes each line of hers as it comes. */
  say: Say;
}

/** Shows a companion the user's screen, and has her say something to it. */
export async function takeLook(look: Look, looker: Looker, signal: AbortSignal): Promise<void> {
  const { tick, lastPicture, reason } = look;
  const { characterId, control, clipTool, searches, say } = looker;
  const { kind } = tick;
  keepForDevelopment(kind, tick.grid).catch(() => {});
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
  // The first look waits for the end of her greeting.
  const run = isUser ? runChatTurn : kind === 'start' ? runNextTurn : runTurn;
  const { endCall } = await run(characterId, (turn) =>
    speak(
      {
        characterId,
        surface: onCall ? 'call' : 'chat',
        peers,
        note: [note, ...(control?.notes ?? [])].join('\n\n'),
        rows: RECENT_ROWS,
        pictures: [before?.url, tick.grid].flatMap(pictureOf),
        tools: [
          clipTool,
          noting(characterId, isUser),
          ...(control ? [control.tool] : []),
          ...(searches ? [search, visit] : []),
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

const agesOf = ({ lastSpokeAt, resumedAfterMs }: Look, before: Picture | null) => ({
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

/** Leaves what she was shown in the folder that a development run names for it. */
async function keepForDevelopment(kind: TickKind, url: string): Promise<void> {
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

/** When each companion last noted something down while she watched. */
const notedAt = new Map<string, number>();

/** Lets her note down what she likes of what the user says, and seldom something that she sees. */
const noting = (characterId: string, isAnswer: boolean): ChatTool => ({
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
