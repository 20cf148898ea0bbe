import { useEffect, useEffectEvent, useRef } from 'react';
import { confirmPresence, isOnCall } from '../../call/controller/voiceStore';
import { loadChat } from '../../chat/chatStore';
import { kez } from '../../link/kez';
import { sessionTracker } from '../analytics/session';
import { useRoom } from '../editorStore';
import { CompanionBubble } from './CompanionBubble';
import { CompanionChange } from './CompanionChange';
import { TalkDock } from './TalkDock';
import { hearTogether, resetTogether } from './togetherStore';

const SYNC_AFTER_MS = 400;
const PRESENCE_EVERY_MS = 15_000;

interface RoomTogetherProps {
  /** Names this opening of the editor to the main process. */
  token: string;
  characterId: string;
  name: string;
}

/** She watches how her room is decorated, and takes part in it. */
export function RoomTogether({ token, characterId, name }: RoomTogetherProps) {
  const sync = useSync(token, characterId);
  usePresence(characterId);
  useEffect(() => {
    sessionTracker()?.openedTogether(isOnCall(characterId));
    void loadChat(characterId);
  }, [characterId]);
  useEffect(() => {
    const stop = kez.onKezlinkEditorEvent((event) => {
      if (event.token === token) hearTogether(event);
    });
    return () => {
      stop();
      resetTogether();
    };
  }, [token]);
  return (
    <>
      <CompanionChange />
      <CompanionBubble characterId={characterId} name={name} />
      <TalkDock characterId={characterId} name={name} beforeTalk={sync} />
    </>
  );
}

/** Tells the main process how the room looks, once the user pauses or when it is called. */
function useSync(token: string, characterId: string): () => void {
  const { state } = useRoom();
  useEffect(() => {
    const timer = setTimeout(
      () => kez.kezlinkEditorSync({ token, characterId, state }),
      SYNC_AFTER_MS,
    );
    return () => clearTimeout(timer);
  }, [token, characterId, state]);
  return () => kez.kezlinkEditorSync({ token, characterId, state });
}

/** Whoever decorates during a call is still there, also without a word. */
function usePresence(characterId: string): void {
  const { state } = useRoom();
  const first = useRef(state);
  const toldAt = useRef(Number.NEGATIVE_INFINITY);
  const note = useEffectEvent(() => {
    const now = performance.now();
    if (!isOnCall(characterId) || now - toldAt.current < PRESENCE_EVERY_MS) return;
    toldAt.current = now;
    confirmPresence();
  });
  useEffect(() => {
    if (state !== first.current) note();
  }, [state]);
}
