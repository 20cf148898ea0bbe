import type { SpokenTurn } from '#shared/calls';
import type { ChatMessage } from '#shared/chatMessage';
import type { SpeechContext } from '#shared/chatTurn';
import { IpcChannel } from '#shared/ipc/contract';
import { endCallFromCompanion, isCallActive } from '../calls/registry';
import { showIn } from '../conversation/show';
import { speak } from '../conversation/speak';
import { remember } from '../conversation/tools/remember';
import type { ChatTool } from '../conversation/tools/tool';
import { runNextTurn, storeRow } from '../conversation/turns';
import { patiently } from '../models/deadline';
import { pushTo } from '../windows/push';
import type { ChessLog } from './log';
import { hasChessCoordinates } from './words';

/** A whole turn of hers may take so long. */
const TURN_MS = 90_000;
const MAX_TOKENS = 160;

/** Says a line that was kept back. */
export type Say = () => Promise<void>;

interface BoardTurn {
  characterId: string;
  note: string;
  /** The line of the user's that she answers. */
  answers?: string;
  tools: readonly ChatTool[];
  /** She says no more lines than that. */
  most: number;
  /** What she says is kept back until her move is shown. */
  waits: boolean;
  log: ChessLog;
  signal?: AbortSignal;
  said(): void;
}

/** Has her talk at the board, where nobody names squares. */
export function speakAtBoard(board: BoardTurn): Promise<{ turn: SpokenTurn; lines: Say[] }> {
  const { characterId, note, answers, tools, most, waits, log, said } = board;
  const lines: Say[] = [];
  const rows: ChatMessage[] = [];
  const deliver = async (row: ChatMessage, speech?: SpeechContext) => {
    const why = hasChessCoordinates(row.text)
      ? 'coordinates'
      : rows.length >= most
        ? 'too many'
        : '';
    log.line(`${why ? `suppressed (${why})` : 'say'}: ${row.text}`);
    if (why) return;
    rows.push(row);
    const say = async () => {
      const now = { ...row, ts: Date.now() };
      await storeRow(characterId, now);
      showIn(characterId, answers)(now, speech);
      said();
    };
    if (waits) lines.push(say);
    else await say();
  };
  return runNextTurn(characterId, async (turnSignal) => {
    const limits = [turnSignal, AbortSignal.timeout(patiently(TURN_MS))];
    const { endCall } = await speak(
      {
        characterId,
        surface: isCallActive(characterId) ? 'call' : 'chat',
        note,
        tools: tools.length > 0 ? [...tools, remember] : [],
        maxTokens: MAX_TOKENS,
        deliver,
      },
      AbortSignal.any(board.signal ? [...limits, board.signal] : limits),
    );
    // Who called gets to know of it with the answer.
    if (endCall && !answers) {
      endCallFromCompanion(characterId);
      pushTo('main', IpcChannel.voice.callEnded, { characterId });
    }
    return { turn: { messages: rows, ...(endCall && { endCall }) }, lines };
  });
}
