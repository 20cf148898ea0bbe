import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import type { Rect } from '#shared/entrance/rect';
import { introEndFor, plainTone } from '#shared/rooms/drawing/overlay';
import type { RoomPayload } from '#shared/rooms/pack';
import { useReducedMotion } from '../../components/useReducedMotion';
import { kez } from '../../link/kez';
import { useCompanion } from '../../stores/companions';
import { kezlinkResolver } from '../draw/files';
import type { IntroRequest } from '../flows/flowStore';
import { LiveCard } from '../flows/LiveCard';
import { retryIfStopped } from '../flows/moves';
import { introSeen, liveHintDone } from '../flows/profileFlags';
import { revealAndOffer } from '../flows/revealAndOffer';
import { IntroFilm } from './IntroFilm';
import type { IntroResult } from './introRun';
import { instantSource, lookSource } from './linkSource';

const ROOM_MS = 1500;

const DURATIONS = [
  [3000, 'lt3s'],
  [6000, '3_6s'],
  [9000, '6_9s'],
  [12_000, '9_12s'],
  [20_000, '12_20s'],
] as const;

const durationBucket = (ms: number) => DURATIONS.find(([end]) => ms < end)?.[1] ?? 'gt20s';

interface FirstLinkIntroProps {
  request: IntroRequest;
  /** The film and everything after it is over. */
  onDone: () => void;
}

/** Plays the film that links a companion to the desktop, and then shows her there. */
export default function FirstLinkIntro(props: FirstLinkIntroProps) {
  const room = useRoomInTime(props.request.characterId);
  return room !== undefined && <Intro {...props} room={room} />;
}

/** Returns the companion's room: `undefined` while it loads, `null` if it takes too long. */
function useRoomInTime(characterId: string): RoomPayload | null | undefined {
  const [room, setRoom] = useState<RoomPayload | null>();
  useEffect(() => {
    const settle = (found: RoomPayload | null) =>
      setRoom((known) => (known === undefined ? found : known));
    kez.kezlinkRoomGet(characterId).then(settle, () => settle(null));
    const timer = setTimeout(settle, ROOM_MS, null);
    return () => clearTimeout(timer);
  }, [characterId]);
  return room;
}

function Intro({ request, room, onDone }: FirstLinkIntroProps & { room: RoomPayload | null }) {
  const { characterId, trigger, entry, outcome } = request;
  const [isReduced] = useState(useReducedMotion());
  const [tone] = useState(() => plainTone());
  const character = useCompanion(characterId);
  const name = character?.name ?? '';
  const end = introEndFor(room?.state, tone);
  const stage = useStage(request);
  const [isOver, setOver] = useState(false);
  const [card, setCard] = useState<{ onDone: () => void } | null>(null);

  const source = useMemo(
    () => (trigger === 'replay' ? instantSource() : lookSource(characterId, outcome)),
    [trigger, characterId, outcome],
  );
  const companion = useMemo(
    () => ({
      characterId,
      name,
      portrait: character?.portrait_image,
      use: room?.state.avatar?.kind === 'live2d' ? ('imported' as const) : ('kez' as const),
    }),
    [characterId, name, character?.portrait_image, room],
  );
  const introRoom = useMemo(
    () =>
      room?.pack
        ? {
            manifest: room.pack.manifest,
            state: room.state,
            resolveUrl: kezlinkResolver(room.pack),
          }
        : null,
    [room],
  );

  const host = useRef<'pending' | 'ok' | 'failed'>('pending');
  useEffect(() => {
    void outcome.then((isUp) => {
      host.current = isUp ? 'ok' : 'failed';
    });
  }, [outcome]);
  const track = (properties: Record<string, string | number>) =>
    kez.track('kezlink_intro', {
      character_id: characterId,
      trigger,
      entry,
      style: 'aurora',
      mood: 'eclipse',
      end_on: end,
      reduced_motion: isReduced,
      ...properties,
    });
  const trackShown = useEffectEvent(() => track({ action: 'shown' }));
  useEffect(() => trackShown(), []);

  async function finish({ action, beat, elapsedMs }: IntroResult) {
    const isReplay = trigger === 'replay';
    track({
      action,
      beat,
      duration_bucket: durationBucket(elapsedMs),
      host: isReplay ? 'none' : host.current,
    });
    if (isReplay) return onDone();
    if (action === 'aborted') {
      void outcome.then((isUp) => {
        if (isUp) kez.kezlinkHostStop({ reason: 'link_failed' }).catch(() => {});
      });
    } else {
      // On the desktop, the last picture stays until the room has appeared. In the window, a faded
      // film would be in the way.
      if (!stage.isHeld) setOver(true);
      if (await outcome) return handOver();
    }
    await stage.leave();
    // The film shows failures itself, but users who skip it need the dialog.
    if (action !== 'aborted') retryIfStopped(characterId, entry);
    onDone();
  }

  async function handOver() {
    introSeen.set();
    const staged = stage.handOver();
    if (staged && !liveHintDone.isSet()) {
      await new Promise<void>((onDone) => setCard({ onDone }));
      setCard(null);
    }
    await revealAndOffer(characterId, 'intro', { staged });
    onDone();
  }

  return (
    <>
      {!isOver && (
        <IntroFilm
          end={end}
          tone={tone}
          isReduced={isReduced}
          companion={companion}
          source={source}
          room={introRoom}
          isHeld={stage.isHeld}
          display={stage.display}
          onFinish={(result) => void finish(result)}
          onReport={(report) =>
            kez.track('kezlink_intro_link', {
              ...report,
              trigger,
              reduced_motion: isReduced,
              anima_start: source.startStage(),
            })
          }
        />
      )}
      {card && (
        <LiveCard characterId={characterId} name={name} surface="intro_end" onDone={card.onDone} />
      )}
    </>
  );
}

/** Places the window over the desktop, so that the film's last picture blends into the real one. */
function useStage({ stage, characterId }: IntroRequest) {
  const [held, setHeld] = useState<{ display?: Rect } | null>(null);
  const isStaged = useRef(false);
  const leave = async () => {
    if (!isStaged.current) return;
    isStaged.current = false;
    await kez.kezlinkStage({ action: 'exit', reveal: false }).catch(() => {});
  };
  const leaveNow = useEffectEvent(() => void leave());
  useEffect(() => {
    if (!stage) return;
    let isGone = false;
    kez.kezlinkStage({ action: 'enter', purpose: 'intro', characterId }).then(
      (answer) => {
        if (!answer.ok) return;
        isStaged.current = true;
        if (isGone) leaveNow();
        else setHeld({ display: answer.frame });
      },
      () => {},
    );
    return () => {
      isGone = true;
      leaveNow();
    };
  }, [stage, characterId]);
  return {
    isHeld: held !== null,
    display: held?.display,
    /** Returns the window to its old place. */
    leave,
    /** Leaves the window's placement to the caller. Returns whether it still covers the desktop. */
    handOver() {
      const wasStaged = isStaged.current;
      isStaged.current = false;
      return wasStaged;
    },
  };
}
