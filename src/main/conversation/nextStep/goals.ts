import { join } from 'node:path';
import type { Goal as SetGoal } from '#shared/games/botMessages';
import { isAvailable } from '#shared/games/catalogue';
import { GAME_IDS, type GameId } from '#shared/games/names';
import type { UiLanguage } from '#shared/i18n/languages';
import { datedNotes } from '../../memory/log';
import { writeFileDurable } from '../../storage/durable';
import { readIfThere } from '../../storage/files';
import { PLAYER_TASK_TAG } from '../../talk/nextTime';

const goalsPath = (memoryDir: string, game: GameId) =>
  join(memoryDir, game === 'minecraft' ? 'HEARTBEAT.md' : `HEARTBEAT.${game}.md`);

/** Returns a companion's goals in a game, the oldest first. */
export async function readGoals(memoryDir: string, game: GameId): Promise<SetGoal[]> {
  const text = await readIfThere(goalsPath(memoryDir, game)).catch(() => '');
  // After a merge, the file isn't in this order. Too many goals push out the first ones.
  return datedNotes(text ?? '').sort((a, b) => a.at - b.at);
}

/** Stores a companion's goals for her next visit. The folder must exist. */
export async function writeGoals(
  memoryDir: string,
  game: GameId,
  goals: readonly SetGoal[],
): Promise<void> {
  const lines = goals.map(({ at, text }) => {
    const inOneLine = text.replace(/\s+/g, ' ').trim();
    return `- [${new Date(at).toISOString()}] ${inOneLine}\n`;
  });
  await writeFileDurable(goalsPath(memoryDir, game), lines.join(''));
}

interface Goal {
  at: number;
  /** As the home screen shows it. */
  text: string;
  game: GameId;
}

/** Returns the companion's latest goal in a game that can be played now. */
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

/** How goals say who asked for them, and how she will know that they are reached. */
const ASIDES: Readonly<Record<UiLanguage, { whose: string; finish: string }>> = {
  en: {
    whose: 'for NAME:|NAME (?:asked|wants)(?: me)?(?: to)?:?',
    finish: '(?:finish(?:ed)?|done|completed?|success) ?(?:(?:when|once|if|after) |[:=])',
  },
  zh: { whose: 'NAME(?:让|叫|要|请)我', finish: '完成(?:条件|标准)?[：:]' },
  ja: { whose: 'NAME(?:に頼まれた|のため)に?、?', finish: '完了(?:条件)?[：:]' },
  ru: {
    whose: 'для NAME:|NAME (?:попросила?|просит|хочет)(?: меня)?(?:, чтобы я)?:?',
    finish: '(?:готово|закончено|сделано),? ?(?:когда |[:=])',
  },
  'pt-BR': {
    whose: 'para NAME:|NAME (?:me )?(?:pediu|quer)(?: para| pra| que eu)?:?',
    finish: '(?:pronto|feito|terminado) ?(?:quando |[:=])',
  },
  es: {
    whose: 'para NAME:|NAME (?:me )?(?:pidió|quiere)(?: que)?:?',
    finish: '(?:listo|hecho|terminado) ?(?:cuando |[:=])',
  },
  it: {
    whose: 'per NAME:|NAME (?:mi )?(?:ha chiesto|vuole)(?: di| che)?:?',
    finish: '(?:finito|fatto|pronto) ?(?:quando |[:=])',
  },
};
const anyOf = (part: 'whose' | 'finish') =>
  Object.values(ASIDES)
    .map((words) => words[part])
    .join('|');
const WHOSE_TASK = new RegExp(
  `^(?:${anyOf('whose').replaceAll('NAME', '[^\\s:：，、]{1,40}?')})(?!\\p{Script=Latin}|\\p{Script=Cyrillic})\\s*`,
  'iu',
);
const FINISH = new RegExp(
  `(?!^)(?<!\\p{Script=Latin}|\\p{Script=Cyrillic})(?:${anyOf('finish')}).*`,
  'iu',
);

/** Returns a goal as the player reads it, or '' if nothing is left of it. */
export function goalLine(goal: string): string {
  const text = goal.replace(/\s+/g, ' ').trim();
  const isTask = text.startsWith(PLAYER_TASK_TAG);
  const task = isTask ? text.slice(PLAYER_TASK_TAG.length).trim().replace(WHOSE_TASK, '') : text;
  const sentence = task.replace(FINISH, '').replace(/(?<=[.!?;]) .*|(?<=[。！？；]).*/, '');
  return (isTask ? sentence : sentence.replace(/(?<=^.{8,}):.*|(?<=^.{4,})：.*/, ''))
    .replace(/[\s.,;:!?。，、；：！？-]+$/, '')
    .replace(/^\p{Ll}/u, (letter) => letter.toUpperCase());
}
