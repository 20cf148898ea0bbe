import { useEffect, useRef, useState } from 'react';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { SharedCall } from '../backseat/SharedCall';
import { startCall, useVoiceStore } from '../call/controller/voiceStore';
import { AddToCall } from '../call/screens/AddToCall';
import { CallControls } from '../call/screens/CallControls';
import { CallerFace } from '../call/screens/CallerFace';
import { CallLines } from '../call/screens/CallLines';
import { CallNotices } from '../call/screens/CallNotices';
import { CallStatus } from '../call/screens/CallStatus';
import { type Caller, useCallers } from '../call/screens/callers';
import { MeadowScene } from '../call/screens/MeadowScene';
import { PortraitBackdrop } from '../call/screens/PortraitBackdrop';
import { useMoods } from '../call/screens/useMoods';
import { useVoiceModule } from '../call/screens/useVoiceModule';
import { VoiceModuleModal } from '../call/screens/VoiceModuleModal';
import { YouOnCall } from '../call/screens/YouOnCall';
import { FloatBar } from '../components/FloatBar';
import { StatusLine } from '../components/StatusLine';
import { useNearLowerEdge } from '../components/useNearLowerEdge';
import { useCompanionTrouble } from '../games/trouble';
import { useT } from '../i18n/lang';
import { useInGame } from '../stores/companions';
import { usePreference } from '../stores/preferences';
import { useSharing } from '../stores/sharing';
import { useUiStore } from '../stores/uiStore';
import { CallField } from './CallField';
import { ChatTopBar } from './ChatTopBar';
import styles from './VoiceCallScreen.module.css';

/** In pixels. The index is the number of companions on the call. */
const FACE_SIZES = [176, 176, 140, 118, 104];
const SMALLEST_FACE = 92;
const SHOW_BAR_MS = 5000;
const BAR_NEAR_PX = 132;

/** A call with one companion or several. */
export default function VoiceCallScreen({ characterId }: { characterId: string }) {
  const participants = useVoiceStore((state) => state.participants);
  const callers = useCallers(participants.length > 0 ? participants : [characterId]);
  const [dialled] = useCallers([characterId]);
  const voiceModule = useVoiceModule(characterId);
  useDialling(characterId, voiceModule.state === 'ready');
  const { isShown, toggle } = useBackdrop(callers);
  const isShared = useSharing(
    ({ share, awaited }) =>
      share !== null || (awaited !== null && participants.includes(awaited.characterId)),
  );
  const toChat = () => useUiStore.getState().navigate({ kind: 'chat', characterId });
  const { state } = voiceModule;
  if (!dialled) return null;

  return (
    <section className={styles.screen}>
      <ChatTopBar
        characterId={characterId}
        companion={{
          name: dialled.name,
          face: <CallerFace caller={dialled} size={22} mood="still" />,
        }}
        cardOpen={false}
        onOpenCard={toChat}
      />
      {isShared ? (
        <SharedCall characterId={characterId} callers={callers}>
          <CallField characterId={characterId} />
        </SharedCall>
      ) : (
        <CallStage
          characterId={characterId}
          callers={callers}
          hasPicture={isShown}
          onTogglePicture={toggle}
        />
      )}
      {state !== 'checking' && state !== 'ready' && (
        <VoiceModuleModal
          state={state}
          name={dialled.name}
          percent={voiceModule.percent}
          onInstall={voiceModule.install}
          onClose={toChat}
        />
      )}
    </section>
  );
}

/** Starts the call once speech recognition is ready, unless it is already running. */
function useDialling(characterId: string, isReady: boolean): void {
  const dialled = useRef<string>(undefined);
  useEffect(() => {
    if (!isReady || dialled.current === characterId) return;
    dialled.current = characterId;
    const { participants } = useVoiceStore.getState();
    if (!participants.includes(characterId)) void startCall(characterId);
  }, [characterId, isReady]);
}

const hasMeadow = ({ id }: Caller) => id === DEFAULT_CHARACTER_UUIDS.juk;

/**
 * Returns whether a picture fills the screen. The user chooses that for each companion, and the one
 * called first decides.
 */
function useBackdrop(callers: readonly Caller[]) {
  const [chosen, choose] = usePreference('call_backdrop');
  const [first] = callers;
  if (!first) return { isShown: false, toggle: () => {} };
  const isOn = chosen?.[first.id] ?? hasMeadow(first);
  return {
    isShown: isOn && callers.some(({ character }) => character),
    toggle: () => choose({ ...chosen, [first.id]: !isOn }),
  };
}

const titleOf = (callers: readonly Caller[], t: ReturnType<typeof useT>) =>
  callers.length > 1 ? t('Group call') : callers[0]?.name;

interface CallStageProps {
  /** The companion who was called first. */
  characterId: string;
  callers: readonly Caller[];
  /** A picture fills the screen, and the controls hide while they aren't needed. */
  hasPicture: boolean;
  onTogglePicture: () => void;
}

function CallStage({ characterId, callers, hasPicture, onTogglePicture }: CallStageProps) {
  const t = useT();
  const isLive = useVoiceStore(({ status }) => status === 'live');
  const [isNear, nearness] = useNearLowerEdge(BAR_NEAR_PX);
  const isNew = useIsNew();
  const [first] = callers;
  const isBarHidden = hasPicture && isLive && !isNear && !isNew;
  const scene = hasPicture && callers.length === 1 && first && hasMeadow(first) ? first : null;

  return (
    <div
      className={styles.stage}
      data-over={hasPicture ? (scene ? 'meadow' : 'portrait') : undefined}
      {...nearness}
    >
      {scene && <MeadowScene characterId={scene.id} />}
      {hasPicture && !scene && <PortraitBackdrop callers={callers} />}
      {!hasPicture && <Callers characterId={characterId} callers={callers} />}
      {scene && <CallLines inScene />}
      <div className={styles.words} data-tone={hasPicture || undefined}>
        {!scene && <CallLines />}
        <CallNotices />
        {callers.map(({ id }) => (
          <GameTrouble key={id} characterId={id} />
        ))}
        <div className={styles.people} data-hidden={isBarHidden || undefined}>
          {!hasPicture && <YouOnCall />}
          <CallField characterId={characterId} />
          {!hasPicture && <AddToCall />}
        </div>
      </div>
      <FloatBar
        aria-label={t('Voice call')}
        className={styles.bar}
        data-tone={hasPicture || undefined}
        data-hidden={isBarHidden || undefined}
      >
        {hasPicture && (
          <div className={styles.title}>
            <strong>{titleOf(callers, t)}</strong>
            <CallStatus characterId={characterId} />
          </div>
        )}
        {hasPicture && <hr />}
        <CallControls backdrop={hasPicture} onToggleBackdrop={onTogglePicture} />
      </FloatBar>
    </div>
  );
}

/** Shows why a companion doesn't answer from her game, whose dashboard isn't visible here. */
function GameTrouble({ characterId }: { characterId: string }) {
  const isPlaying = useInGame(characterId);
  const trouble = useCompanionTrouble(characterId);
  return isPlaying && trouble && <StatusLine state="failed">{trouble}</StatusLine>;
}

function Callers({ characterId, callers }: Pick<CallStageProps, 'characterId' | 'callers'>) {
  const t = useT();
  const moodOf = useMoods(callers.length > 1);
  const size = FACE_SIZES[callers.length] ?? SMALLEST_FACE;
  const isGroup = callers.length > 1;
  return (
    <div className={styles.callers}>
      <div className={styles.faces}>
        {callers.map((caller) => (
          <figure key={caller.id} data-quiet={moodOf(caller) === 'quiet' || undefined}>
            <CallerFace caller={caller} size={size} mood={moodOf(caller)} />
            {isGroup && <figcaption>{caller.name}</figcaption>}
          </figure>
        ))}
      </div>
      <h2>{titleOf(callers, t)}</h2>
      <CallStatus characterId={characterId} />
    </div>
  );
}

/** Returns whether the call was connected only seconds ago. */
function useIsNew(): boolean {
  const liveAt = useVoiceStore((state) => state.liveAt);
  const [isNew, setNew] = useState(true);
  useEffect(() => {
    setNew(true);
    if (liveAt === null) return;
    const timer = setTimeout(() => setNew(false), liveAt + SHOW_BAR_MS - Date.now());
    return () => clearTimeout(timer);
  }, [liveAt]);
  return isNew;
}
