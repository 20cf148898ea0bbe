import type { SpokenTurn } from '#shared/calls';
import type { ChatMessage } from '#shared/chatMessage';
import type { ChatLine, SpeechContext } from '#shared/chatTurn';
import { endCallFromCompanion, isCallActive } from '../calls/registry';
import { showIn } from '../conversation/show';
import { speak } from '../conversation/speak';
import { remember } from '../conversation/tools/remember';
import type { ChatTool } from '../conversation/tools/tool';
import { runNextTurn, storeRow } from '../conversation/turns';
import type { SessionLog } from '../games/sessionLog';
import { withDevPatience } from '../models/deadline';
import { timeLimit } from '../service/timeLimit';
import { hasChessCoordinates } from './boardInWords';
import type { TurnKind } from './prompt';

/** The longest time for one turn of the companion. */
const TURN_MS = 90_000;
const MAX_TOKENS = 160;

export type Say = () => Promise<void>;

export interface BoardTurn {
  characterId: string;
  kind: TurnKind;
  /** The other companions on the call. */
  peers: readonly string[];
  note: string;
  /** The user's line that the companion answers. */
  answers?: ChatLine | undefined;
  /** The companion's first answer had no words that the user could hear. */
  isUnheard: boolean;
  tools: readonly ChatTool[];
  log: SessionLog;
  signal?: AbortSignal | undefined;
  onSpoken(): void;
}

/** Wraps the tools so that their calls appear in the report. */
const withReport = (tools: readonly ChatTool[], report: string[]): ChatTool[] =>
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
 * Runs a turn and shows what the companion says. Leaves out lines with notation, unless the user
 * would get no answer. Returns what she says before a move in `lines`, for when the board shows it.
 */
export async function speakAtBoard(board: BoardTurn): Promise<{ turn: SpokenTurn; lines: Say[] }> {
  const { characterId, kind, peers, note, answers, isUnheard, tools, log, onSpoken } = board;
  const max = kind === 'reply' ? 3 : 2;
  const report = [`kind=${kind}`, note, '--- turn ---'];
  const lines: Say[] = [];
  const rows: ChatMessage[] = [];
  const typed = answers?.typed;
  const deliver = async (answer: ChatMessage, speech?: SpeechContext) => {
    const row: ChatMessage = { ...answer, ...(typed && { typed }) };
    // If the second answer names squares too, it is better than none.
    const isNotation = !isUnheard && hasChessCoordinates(row.text);
    const refusal = isNotation ? 'coordinates' : rows.length >= max ? 'too many' : '';
    report.push(`${refusal ? `suppressed (${refusal})` : 'say'}: ${row.text}`);
    if (refusal) return;
    rows.push(row);
    const say = async () => {
      const shown = { ...row, ts: Date.now() };
      await storeRow(characterId, shown);
      showIn(characterId, answers?.id)(shown, speech);
      onSpoken();
    };
    // If a line can't be stored, still play the move.
    if (kind === 'move') lines.push(() => say().catch((error) => log.line(`unsaid: ${error}`)));
    else await say();
  };
  const isRead = answers !== undefined && (!answers.voicePeers || typed === true);
  const takeTurn = async (turnSignal: AbortSignal) => {
    const limits = [turnSignal, timeLimit(withDevPatience(TURN_MS))];
    const { endCall } = await speak(
      {
        characterId,
        surface: isCallActive(characterId) ? 'call' : 'chat',
        peers,
        note,
        isAwaited: answers !== undefined,
        maySayNothing: !isUnheard || peers.length > 0,
        tools: kind === 'over' ? [] : [...withReport(tools, report), remember],
        maxTokens: MAX_TOKENS,
        deliver,
      },
      AbortSignal.any(board.signal ? [...limits, board.signal] : limits),
    );
    // If the companion answers the user, the page reads `endCall` from `turn`.
    if (endCall && !answers) endCallFromCompanion(characterId);
    return { turn: { messages: rows, ...(endCall && { endCall }) }, lines };
  };
  return runNextTurn(characterId, takeTurn, isRead).finally(() =>
    log.block('turn', report.join('\n')),
  );
}
