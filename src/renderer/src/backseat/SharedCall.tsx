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
import { usePreference } from '../stores/preferences';
import { type Share, useSharing } from '../stores/sharing';
import styles from './SharedCall.module.css';
import { ShareWaiting } from './ShareWaiting';

const WIDE = 16 / 9;

interface SharedCallProps {
  /** Who was called. */
  characterId: string;
  callers: readonly Caller[];
  /** What the user writes in. */
  children: ReactNode;
}

/** A call in which somebody sees the user's screen: that is large, and they sit beside it. */
export function SharedCall({ characterId, callers, children }: SharedCallProps) {
  const t = useT();
  const { share, awaited } = useSharing();
  const moodOf = useMoods(callers.length > 1);
  const size = callers.length > 1 ? 92 : 200;
  // Whoever waits does so in the place of the picture.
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
        <LatestWords>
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
      <FloatBar aria-label={t('Call')} className={styles.bar}>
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
  const [ratio, setRatio] = useState(WIDE);
  useEffect(() => {
    if (video.current) video.current.srcObject = stream;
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
        setRatio(videoWidth / videoHeight || WIDE)
      }
    />
  );
}

/** What she said last above her face, and what the user did below it, for whoever reads along. */
function LatestWords({ children }: { children: ReactNode }) {
  const t = useT();
  const [captions] = usePreference('call_captions');
  const { lastSpoken, lastHeard, deafened, readsAlong } = useVoiceStore();
  const mustRead = deafened || readsAlong;
  const isRead = captions || mustRead;
  return (
    <>
      <div className={styles.her} aria-live={mustRead ? 'polite' : 'off'}>
        {isRead && lastSpoken && <p>{lastSpoken}</p>}
      </div>
      {children}
      {isRead && lastHeard && <p className={styles.you}>{t('You: {text}', { text: lastHeard })}</p>}
    </>
  );
}
