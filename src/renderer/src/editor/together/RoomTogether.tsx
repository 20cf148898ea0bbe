import { useEffect, useEffectEvent, useRef } from 'react';
import { confirmPresence, isOnCall } from '../../call/controller/voiceStore';
import { loadChat } from '../../chat/chatStore';
import { kez } from '../../link/kez';
import { sessionTracker } from '../analytics/session';
import { useRoom } from '../editorStore';
import { CompanionBubble } from './CompanionBubble';
import { CompanionChange } from './CompanionChange';
import { TalkDock } from './TalkDock';
import { handleTogetherEvent, resetTogether, useTogetherStore } from './togetherStore';

const SYNC_AFTER_MS = 400;
const PRESENCE_EVERY_MS = 15_000;

interface RoomTogetherProps {
  /** The id of this opening of the editor. */
  token: string;
  characterId: string;
  name: string;
}

/** The companion's part in decorating her room: she watches, talks and makes changes. */
export function RoomTogether({ token, characterId, name }: RoomTogetherProps) {
  const sync = useSync(token, characterId);
  usePresence(characterId);
  useEffect(() => {
    sessionTracker()?.openedTogether(isOnCall(characterId));
    void loadChat(characterId);
  }, [characterId]);
  useEffect(() => {
    const stop = kez.onKezlinkEditorEvent((event) => {
      if (event.token === token) handleTogetherEvent(event);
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

/**
 * Sends the room to the main process after each pause. Returns a function that sends it at once.
 */
function useSync(token: string, characterId: string): () => void {
  const { state } = useRoom();
  const sync = () => {
    const isHers = useTogetherStore.getState().companionEdit?.room === state;
    kez.kezlinkEditorSync({ token, characterId, state, isHers });
  };
  const syncLater = useEffectEvent(sync);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change begins a new pause
  useEffect(() => {
    const timer = setTimeout(() => syncLater(), SYNC_AFTER_MS);
    return () => clearTimeout(timer);
  }, [token, characterId, state]);
  return sync;
}

/** Changes during a call show that the user is still there, even without speech. */
function usePresence(characterId: string): void {
  const { state } = useRoom();
  const first = useRef(state);
  const confirmedAt = useRef(Number.NEGATIVE_INFINITY);
  const confirm = useEffectEvent(() => {
    const now = performance.now();
    if (!isOnCall(characterId) || now - confirmedAt.current < PRESENCE_EVERY_MS) return;
    confirmedAt.current = now;
    confirmPresence();
  });
  useEffect(() => {
    if (state !== first.current) confirm();
  }, [state]);
}
