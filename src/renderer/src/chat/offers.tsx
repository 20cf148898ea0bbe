import type { ReactNode } from 'react';
import type { FirstMoment } from '#shared/firstMoment';
import { canWatch, isAvailable } from '#shared/games/catalogue';
import { type Message, msg } from '#shared/i18n/message';
import { PhoneIcon, ScreenShareIcon } from '../components/icons';
import { kez } from '../link/kez';
import { useUiStore } from '../stores/uiStore';
import { act } from '../tour/firstMomentStore';
import { firstMomentButtons, planFirstMoment, visionBlocked } from '../tour/plan';

interface Offer {
  /** In her words. */
  label: Message;
  /** An icon, or a picture of the game, 36 pixels high. */
  picture: ReactNode;
  start: (characterId: string) => void;
}

/** All that can be started. What isn't here is neither shown nor spoken of. */
export const OFFERS: Partial<Record<FirstMoment, Offer>> = {
  minecraft: {
    label: msg('Summon me in Minecraft'),
    picture: <img src="./img/games/minecraft-tile.webp" height={36} alt="" />,
    start: (characterId) => launch(characterId, 'minecraft'),
  },
  backseat: {
    label: msg('Show me your game'),
    picture: <ScreenShareIcon />,
    start: async (characterId) => {
      const { launchGame } = await import('../games/launch');
      const { openModal } = useUiStore.getState();
      launchGame(characterId, 'backseat', () => openModal({ kind: 'share-screen', characterId }));
    },
  },
  chess: {
    label: msg('Play chess now'),
    picture: <img src="./img/games/chess-tile.webp" height={36} alt="" />,
    start: (characterId) => launch(characterId, 'chess'),
  },
  call: {
    label: msg('Call me'),
    picture: <PhoneIcon />,
    start: (characterId) => useUiStore.getState().navigate({ kind: 'voice-call', characterId }),
  },
};

async function launch(characterId: string, game: string): Promise<void> {
  const { launchGame } = await import('../games/launch');
  launchGame(characterId, game);
}

export function runFirstMomentAction(characterId: string, action: FirstMoment | 'dismiss'): void {
  act(action);
  if (action !== 'dismiss') OFFERS[action]?.start(characterId);
}

/** What is offered now, the best first. */
export async function currentOffers(): Promise<FirstMoment[]> {
  const [minecraft, backseatOk] = await Promise.all([
    isAvailable('minecraft') ? chancesOfMinecraft() : {},
    canWatch() &&
      within(500, kez.getLlmCapability()).then((it) => !it || !visionBlocked(it.vision)),
  ]);
  const plan = planFirstMoment({ ...minecraft, backseatOk });
  return firstMomentButtons(plan).filter(
    (it) => OFFERS[it] && (it !== 'chess' || isAvailable('chess')),
  );
}

/** Nobody new is kept waiting for it. */
async function chancesOfMinecraft() {
  const [lan, found] = await Promise.all([
    within(500, kez.getLanState()),
    within(1500, kez.detectMcInstalls()),
  ]);
  return { lanOpen: lan?.kind === 'open', mcInstalled: Boolean(found?.installs.length) };
}

const within = <Answer,>(ms: number, answer: Promise<Answer>): Promise<Answer | undefined> =>
  Promise.race([
    answer.catch(() => undefined),
    new Promise<undefined>((resolve) => setTimeout(resolve, ms)),
  ]);
