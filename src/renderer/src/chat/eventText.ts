import type { ChatMessage } from '#shared/chatMessage';
import { GAME_CATALOG, gameName } from '#shared/games/catalogue';
import type { Translate } from '../i18n/lang';

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;

/** Returns an event's text in the user's language. The stored text is for language models. */
export function eventText(
  t: Translate,
  { event, text }: Pick<ChatMessage, 'event' | 'text'>,
  name: string,
): string {
  if (!event) return text;
  const { durationMs } = event;
  const duration =
    durationMs < MINUTE_MS
      ? t('a few seconds')
      : durationMs < HOUR_MS
        ? t('{n, plural, one {# minute} other {# minutes}}', {
            n: Math.round(durationMs / MINUTE_MS),
          })
        : t('{n, plural, one {# hour} other {# hours}}', { n: Math.round(durationMs / HOUR_MS) });
  if (event.kind === 'call') return t('You and {name} called for {duration}.', { name, duration });
  if (event.chess?.result.reason === 'abandoned') {
    return t('You and {name} left a chess game unfinished.', { name });
  }
  // The history has some games by their id, others by their name.
  const known = GAME_CATALOG.find((game) => [game.id, game.name].includes(event.game));
  const game = known ? t(gameName(known.id)) : event.game;
  const sentence = t('You and {name} played {game} for {duration}.', { name, game, duration });
  // Drop the full stop after a game whose name ends in "!".
  return sentence.replace(/([!！])[.。]$/, '$1');
}
