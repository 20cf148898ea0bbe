import type { SpokenTurn } from '#shared/calls';
import type { ChatMessage } from '#shared/chatMessage';
import type { SpeechContext } from '#shared/chatTurn';
import { endCallFromCompanion, isCallActive } from '../calls/registry';
import { showIn } from '../conversation/show';
import { speak } from '../conversation/speak';
import { remember } from '../conversation/tools/remember';
import type { ChatTool } from '../conversation/tools/tool';
import { runNextTurn, storeRow } from '../conversation/turns';
import type { SessionLog } from '../games/sessionLog';
import { patiently } from '../models/deadline';
import { timeLimit } from '../service/timeLimit';
import { hasChessCoordinates } from './boardInWords';
import type { TurnKind } from './prompt';

/** A whole turn of hers may take so long. */
const TURN_MS = 90_000;
const MAX_TOKENS = 160;

/** Says a line that was kept back. */
export type Say = () => Promise<void>;

export interface BoardTurn {
  characterId: string;
  kind: TurnKind;
  /** The other companions on a call. */
  peers: readonly string[];
  note: string;
  /** The line of the user's that she answers. */
  answers?: string | undefined;
  tools: readonly ChatTool[];
  log: SessionLog;
  signal?: AbortSignal | undefined;
  said(): void;
}

/** The same tools, which tell the log what they were asked and answered. */
const written = (tools: readonly ChatTool[], report: string[]): ChatTool[] =>
  tools.map((tool) => ({
    ...tool,
    async run(input, turn) {
      const outcome = await tool.run(input, turn);
      const answer = typeof outcome === 'string' ? outcome : outcome.content;
      report.push(`tool: ${tool.definition.name}(${JSON.stringify(input)})`, `  -> ${answer}`);
      return outcome;
    },
  }));

/**
 * Has her talk at the board, where nobody names squares. What she says before a move is kept back
 * until the board shows it: `lines`.
 */
export async function speakAtBoard(board: BoardTurn): Promise<{ turn: SpokenTurn; lines: Say[] }> {
  const { characterId, kind, peers, note, answers, tools, log, said } = board;
  const max = kind === 'reply' ? 3 : 2;
  const report = [`kind=${kind}`, note, '--- turn ---'];
  const lines: Say[] = [];
  const rows: ChatMessage[] = [];
  const deliver = async (row: ChatMessage, speech?: SpeechContext) => {
    const isNotation = hasChessCoordinates(row.text);
    const why = isNotation ? 'coordinates' : rows.length >= max ? 'too many' : '';
    report.push(`${why ? `suppressed (${why})` : 'say'}: ${row.text}`);
    if (why) return;
    rows.push(row);
    const say = async () => {
      const now = { ...row, ts: Date.now() };
      await storeRow(characterId, now);
      showIn(characterId, answers)(now, speech);
      said();
    };
    // Her move comes all the same where a line can't be written down.
    if (kind === 'move') lines.push(() => say().catch((error) => log.line(`unsaid: ${error}`)));
    else await say();
  };
  const run = runNextTurn(characterId, async (turnSignal) => {
    const limits = [turnSignal, timeLimit(patiently(TURN_MS))];
    const { endCall } = await speak(
      {
        characterId,
        surface: isCallActive(characterId) ? 'call' : 'chat',
        peers,
        note,
        tools: kind === 'over' ? [] : [...written(tools, report), remember],
        maxTokens: MAX_TOKENS,
        deliver,
      },
      AbortSignal.any(board.signal ? [...limits, board.signal] : limits),
    );
    // When she answers the user, the page learns of it from `turn`.
    if (endCall && !answers) endCallFromCompanion(characterId);
    return { turn: { messages: rows, ...(endCall && { endCall }) }, lines };
  });
  return run.finally(() => log.block('turn', report.join('\n')));
}
