import { gameName, hasGames, isAvailable } from '#shared/games/catalogue';
import type { HomeNextStep } from '#shared/nextStep';
import { openCall } from '../call/screens/openCall';
import { t } from '../i18n/lang';
import { useUiStore } from '../stores/uiStore';

interface StepAction {
  label: string;
  run: () => unknown;
}

/** Returns the button for a companion's next step. */
export function actionForStep(
  { characterId, surface, game }: HomeNextStep,
  name: string,
): StepAction {
  const { navigate, openModal } = useUiStore.getState();
  const isPlayed = surface === 'game' || surface === 'backseat';
  if (isPlayed && game && isAvailable(game)) {
    return {
      label: t('Play {game}', { game: t(gameName(game)) }),
      // Loaded on click, so that the window opens faster.
      run: async () => (await import('../games/launch')).launchGame(characterId, game),
    };
  }
  if (surface === 'call' || surface === 'backseat') {
    return { label: t('Call {name}', { name }), run: () => openCall(characterId) };
  }
  return surface !== 'chat' && hasGames()
    ? { label: t('Play'), run: () => openModal({ kind: 'games-picker', characterId }) }
    : {
        label: t('Message {name}', { name }),
        run: () => navigate({ kind: 'chat', characterId }),
      };
}
