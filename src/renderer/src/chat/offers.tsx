import type { ReactNode } from 'react';
import type { FirstMoment } from '#shared/firstMoment';
import { type Message, msg } from '#shared/i18n/message';
import { PhoneIcon } from '../components/icons';
import { useUiStore } from '../stores/uiStore';
import { act } from '../tour/firstMomentStore';
import { firstMomentButtons, planFirstMoment } from '../tour/plan';

interface Offer {
  /** In her words. */
  label: Message;
  /** An icon, or a picture of the game, 36 pixels high. */
  picture: ReactNode;
  start: (characterId: string) => void;
}

/** All that can be started. What isn't here is neither shown nor spoken of. */
export const OFFERS: Partial<Record<FirstMoment, Offer>> = {
  call: {
    label: msg('Call me'),
    picture: <PhoneIcon />,
    start: (characterId) => useUiStore.getState().navigate({ kind: 'voice-call', characterId }),
  },
};

export function runFirstMomentAction(characterId: string, action: FirstMoment | 'dismiss'): void {
  act(action);
  if (action !== 'dismiss') OFFERS[action]?.start(characterId);
}

/** What is offered now, the best first. */
export const offersOfNow = (): FirstMoment[] =>
  firstMomentButtons(planFirstMoment({})).filter((it) => OFFERS[it]);
