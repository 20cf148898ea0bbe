import { join } from 'node:path';
import { isAvailable } from '#shared/games/catalogue';
import { GAME_IDS, type GameId } from '#shared/games/names';
import { datedNotes } from '../../memory/log';
import { readIfThere } from '../../storage/files';
import { PLAYER_TASK_TAG } from '../../talk/nextTime';

/** What a companion has set her mind on in a game. Whoever plays for her there keeps the file. */
export async function readGoals(memoryDir: string, game: GameId) {
  const name = game === 'minecraft' ? 'HEARTBEAT.md' : `HEARTBEAT.${game}.md`;
  const text = await readIfThere(join(memoryDir, name)).catch(() => '');
  return datedNotes(text ?? '');
}

interface Goal {
  at: number;
  /** As the home screen shows it. */
  text: string;
  game: GameId;
}

/** The goal that she had last, in a game that can be played now. */
export async function latestGoal(memoryDir: string, since: number): Promise<Goal | null> {
  const playable = GAME_IDS.filter(isAvailable);
  const goals = await Promise.all(
    playable.map(async (game) =>
      (await readGoals(memoryDir, game)).map(({ at, text }) => ({
        at,
        text: goalLine(text),
        game,
      })),
    ),
  );
  const recent = goals.flat().filter(({ at, text }) => text && at >= since);
  return recent.reduce<Goal | null>(
    (last, goal) => (last && last.at > goal.at ? last : goal),
    null,
  );
}

const WHOSE_TASK =
  /^(?:for\s+[^\s:]+\s*:|[^\s:]+\s+(?:asked|wants)\b(?:\s+me\b)?(?:\s+to\b)?:?)\s*/i;
/** A goal says how she will know that it is reached. */
const FINISH =
  /(?!^)\b(?:finish|finished|done|complete|completed|success)\s*(?:\b(?:when|once|if|after)\b|[:=]).*/i;

/** A goal for the player to read; empty when nothing is left of it. */
export function goalLine(goal: string): string {
  const text = goal.replace(/\s+/g, ' ').trim();
  const isTask = text.startsWith(PLAYER_TASK_TAG);
  const task = isTask ? text.slice(PLAYER_TASK_TAG.length).trim().replace(WHOSE_TASK, '') : text;
  const sentence = task.replace(FINISH, '').replace(/(?<=[.!?;]) .*/, '');
  return (isTask ? sentence : sentence.replace(/(?<=^.{8,}):.*/, ''))
    .replace(/[\s.,;:!?-]+$/, '')
    .replace(/^[a-z]/, (letter) => letter.toUpperCase());
}
