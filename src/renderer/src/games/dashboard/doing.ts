import type { GameId } from '#shared/games/names';
import { type Message, msg } from '#shared/i18n/message';
import type { BotAction } from '#shared/ipc/games/bots';
import { t, uiLanguage, useT } from '../../i18n/lang';
import { useGameStatus } from '../../stores/companions';
import { type Dashboards, useDashboards, useWatching } from './dashboards';

/** Activities in Minecraft by the bot's tool. */
const ACTIVITIES: Readonly<Record<string, Message>> = {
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

/** More specific texts, by tool and by the argument that they mention. */
const DETAILED_ACTIVITIES: Readonly<Record<string, Readonly<Record<string, Message>>>> = {
  get: { item: msg('gathering {item}…') },
  give: { item: msg('bringing {item}…') },
  fight: { target: msg('fighting {target}…') },
};

/** Returns the text for a companion's activity; `null` while she is idle. */
export function actionVerb(
  action: Pick<BotAction, 'name' | 'args'> | undefined,
  { game, activity = '' }: { game: GameId; activity?: string },
): string | null {
  if (game !== 'minecraft') {
    const words = activity.trim().replace(/\.\.\.$/, '…');
    // Show an activity without a translation as the bot named it.
    return words && !/^idl(e|ing)\b/i.test(words) ? t(words as Message) : null;
  }
  if (!action?.name) return activity === 'following' ? t('following you…') : null;
  for (const [name, value] of Object.entries(action.args ?? {})) {
    const words = DETAILED_ACTIVITIES[action.name]?.[name];
    const detail = typeof value === 'string' && value.trim().toLowerCase().replaceAll('_', ' ');
    // The bot knows only the English names of items and creatures.
    if (words && detail && uiLanguage() === 'en') return t(words, { [name]: detail });
  }
  return t(ACTIVITIES[action.name] ?? msg('adventuring…'));
}

/** Returns the dashboard's text for an activity, even "Idle"; `null` until her bot reports. */
export function activityOf(characterId: string, dashboards: Dashboards): string | null {
  const snapshot = dashboards.snapshots[characterId];
  if (!snapshot) return null;
  return actionVerb(actionOf(characterId, dashboards), snapshot) ?? t('Idle');
}

/** After a reload, the page only knows the name of the current tool. */
const actionOf = (characterId: string, { actions, snapshots }: Dashboards) =>
  actions[characterId] ?? { name: snapshots[characterId]?.actionName ?? null };

/** Returns a companion's current activity; `null` while she is idle or in no game. */
export function useDoing(characterId: string): string | null {
  useT();
  const status = useGameStatus(characterId);
  const game = status?.kind === 'online' ? status.game : null;
  useWatching(game ? [characterId] : []);
  const dashboards = useDashboards();
  const activity = dashboards.snapshots[characterId]?.activity;
  return game && actionVerb(actionOf(characterId, dashboards), { game, activity });
}
