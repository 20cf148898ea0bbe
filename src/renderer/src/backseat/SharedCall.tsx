import { type CSSProperties, type ReactNode, useEffect, useRef, useState } from 'react';
import { useVoiceStore } from '../call/controller/voiceStore';
import { CallControls } from '../call/screens/CallControls';
import { CallerFace } from '../call/screens/CallerFace';
import { CallNotices } from '../call/screens/CallNotices';
import { CallStatus } from '../call/screens/CallStatus';
import type { Caller } from '../call/screens/callers';
import { useMoods } from '../call/screens/useMoods';
import { YouOnCall } from '../call/screens/YouOnCall';
import { FloatBar } from '../components/FloatBar';
import { useT } from '../i18n/lang';
import { colon } from '../i18n/sentences';
import { usePreference } from '../stores/preferences';
import { type Share, useSharing } from '../stores/sharing';
import styles from './SharedCall.module.css';
import { ShareWaiting } from './ShareWaiting';

const WIDE_RATIO = 16 / 9;

interface SharedCallProps {
  /** The companion who was called first. */
  characterId: string;
  callers: readonly Caller[];
  /** The text field. */
  children: ReactNode;
}

/** A call with a shared screen: the picture is large, and the companions are beside it. */
export function SharedCall({ characterId, callers, children }: SharedCallProps) {
  const t = useT();
  const { share, awaited } = useSharing();
  const moodOf = useMoods(callers.length > 1);
  const size = callers.length > 1 ? 92 : 200;
  // A companion who waits for a window is shown in place of the picture.
  const faces = callers.filter(({ id }) => share || id !== awaited?.characterId);
  const watcher = callers.length > 1 && callers.find(({ id }) => id === share?.characterId);
  return (
    <div className={styles.call}>
      <div className={styles.shown}>
        {share ? <SharedPicture share={share} /> : awaited && <ShareWaiting awaited={awaited} />}
      </div>
      <div className={styles.side}>
        {watcher && (
          <p className={styles.watcher}>{t('{name} sees your screen', { name: watcher.name })}</p>
        )}
        <LatestWords callers={callers}>
          <div className={styles.faces}>
            {faces.map((caller) => (
              <CallerFace key={caller.id} caller={caller} size={size} mood={moodOf(caller)} />
            ))}
          </div>
        </LatestWords>
        {children}
        <CallNotices />
      </div>
      <div className={styles.status}>
        <CallStatus characterId={characterId} />
      </div>
      <FloatBar aria-label={t('Voice call')} className={styles.bar}>
        <YouOnCall faceAlone />
        <hr />
        <CallControls />
      </FloatBar>
    </div>
  );
}

function SharedPicture({ share: { stream, sourceName } }: { share: Share }) {
  const t = useT();
  const video = useRef<HTMLVideoElement>(null);
  const [ratio, setRatio] = useState(WIDE_RATIO);
  useEffect(() => {
    const element = video.current;
    if (!element) return;
    element.srcObject = stream;
    return () => {
      // Otherwise the browser keeps the stream, and with it the whole removed screen.
      element.srcObject = null;
    };
  }, [stream]);
  return (
    <video
      ref={video}
      className={styles.picture}
      style={{ '--ratio': ratio } as CSSProperties}
      aria-label={t('Sharing {what}', { what: sourceName || t('your screen') })}
      autoPlay
      muted
      playsInline
      onResize={({ currentTarget: { videoWidth, videoHeight } }) =>
        setRatio(videoWidth / videoHeight || WIDE_RATIO)
      }
    />
  );
}

/** The companion's latest line above the faces and the user's below, if lines are to be read. */
function LatestWords({ callers, children }: { callers: readonly Caller[]; children: ReactNode }) {
  const t = useT();
  const [captions] = usePreference('call_captions');
  const { lastSpoken, lastSpokenId, lastHeard, deafened, readsAlong } = useVoiceStore();
  const isShown = captions || deafened || readsAlong;
  const speaker = callers.length > 1 && callers.find(({ id }) => id === lastSpokenId);
  return (
    <>
      <div className={styles.her}>
        {isShown && lastSpoken && (
          <p>
            {speaker && <b>{speaker.name + colon()}</b>}
            {lastSpoken}
          </p>
        )}
      </div>
      {children}
      {isShown && lastHeard && (
        <p className={styles.you}>{t('You: {text}', { text: lastHeard })}</p>
      )}
    </>
  );
}
