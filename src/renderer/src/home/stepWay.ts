import { gameName, hasGames, isAvailable } from '#shared/games/catalogue';
import type { HomeNextStep } from '#shared/nextStep';
import { openCall } from '../call/screens/openCall';
import { t } from '../i18n/lang';
import { useUiStore } from '../stores/uiStore';

interface StepWay {
  label: string;
  go: () => unknown;
}

/** What takes the user to what a companion wants to do next. */
export function wayToStep({ characterId, surface, game }: HomeNextStep, name: string): StepWay {
  const { navigate, openModal } = useUiStore.getState();
  const isPlayed = surface === 'game' || surface === 'backseat';
  if (isPlayed && game && isAvailable(game)) {
    return {
      label: t('Play {game}', { game: t(gameName(game)) }),
      // The window starts without it.
      go: async () => (await import('../games/launch')).launchGame(characterId, game),
    };
  }
  if (surface === 'call' || surface === 'backseat') {
    return { label: t('Call {name}', { name }), go: () => openCall(characterId) };
  }
  return surface !== 'chat' && hasGames()
    ? { label: t('Play'), go: () => openModal({ kind: 'games-picker', characterId }) }
    : {
        label: t('Message {name}', { name }),
        go: () => navigate({ kind: 'chat', characterId }),
      };
}
