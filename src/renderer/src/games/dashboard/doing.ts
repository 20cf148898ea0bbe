import type { GameId } from '#shared/games/names';
import { type Message, msg } from '#shared/i18n/message';
import type { BotAction } from '#shared/ipc/games/bots';
import { t, useT } from '../../i18n/lang';
import { useGameStatus } from '../../stores/companions';
import { type Dashboards, useDashboards, useWatching } from './dashboards';

/** What companions do in Minecraft, by the tool that they do it with. */
const DEEDS: Readonly<Record<string, Message>> = {
  go: msg('heading somewhere…'),
  get: msg('gathering…'),
  give: msg('bringing something…'),
  build: msg('building…'),
  place: msg('placing blocks…'),
  chest: msg('rummaging through chests…'),
  farm: msg('farming…'),
  fish: msg('fishing…'),
  fight: msg('fighting…'),
  sleep: msg('sleeping…'),
};

/** The same with what it is about, by its name among what they gave the tool. */
const ABOUT: Readonly<Record<string, Readonly<Record<string, Message>>>> = {
  get: { item: msg('gathering {item}…') },
  give: { item: msg('bringing {item}…') },
  fight: { target: msg('fighting {target}…') },
};

/** What a companion does in a game; null where that is nothing to speak of. */
export function actionVerb(
  action: Pick<BotAction, 'name' | 'args'> | undefined,
  { game, activity = '' }: { game: GameId; activity?: string },
): string | null {
  if (game !== 'minecraft') {
    const words = activity.trim().replace(/\.\.\.$/, '…');
    // What she does that has no words of its own is told as her bot calls it.
    return words && !/^idl(e|ing)\b/i.test(words) ? t(words as Message) : null;
  }
  if (!action?.name) return activity === 'following' ? t('following you…') : null;
  for (const [name, value] of Object.entries(action.args ?? {})) {
    const words = ABOUT[action.name]?.[name];
    const thing = typeof value === 'string' && value.trim().toLowerCase().replaceAll('_', ' ');
    if (words && thing) return t(words, { [name]: thing });
  }
  return t(DEEDS[action.name] ?? msg('adventuring…'));
}

/** What a dashboard says of it, even if she is idle; null until her bot tells. */
export function activityOf(characterId: string, told: Dashboards): string | null {
  const snapshot = told.snapshots[characterId];
  if (!snapshot) return null;
  return actionVerb(deedOf(characterId, told), snapshot) ?? t('Idle');
}

/** A page that has loaded anew knows only the name of her tool. */
const deedOf = (characterId: string, { actions, snapshots }: Dashboards) =>
  actions[characterId] ?? { name: snapshots[characterId]?.actionName ?? null };

/** What she does as it changes; null too for a companion who isn't in a game. */
export function useDoing(characterId: string): string | null {
  useT();
  const status = useGameStatus(characterId);
  const game = status?.kind === 'online' ? status.game : null;
  useWatching(game ? [characterId] : []);
  const told = useDashboards();
  const activity = told.snapshots[characterId]?.activity;
  return game && actionVerb(deedOf(characterId, told), { game, activity });
}
