import { useEffect, useRef, useState } from 'react';
import type { AnimaShownKind } from '#shared/faces/anima';
import type { HostRoom } from '#shared/rooms/pack';
import { RoomAvatar } from '../../avatar/figure/RoomAvatar';
import { useMoment } from '../../components/useMoment';
import type { AvatarSlot } from '../canvas/props';
import { useCompanionLine } from './companionLines';
import { Entrance } from './Entrance';
import { useFlinch } from './flinch';
import { arrive, useHost } from './hostStore';
import { mouth, useSyllables } from './mouth';
import { roomHost } from './roomHost';
import { useCompanionBox } from './useCompanionBox';
import { WaitingLine } from './WaitingLine';

interface CompanionPlaceProps {
  slot: Pick<AvatarSlot, 'height' | 'fps' | 'time'>;
  room: HostRoom;
}

/** The companion's place in her room, where she arrives or waits. */
export function CompanionPlace({ slot, room }: CompanionPlaceProps) {
  const { name } = room;
  const arrival = useHost((host) => host.arrival);
  const [kind, setKind] = useState<AnimaShownKind | null>(null);
  const placeRef = useRef<HTMLDivElement>(null);
  useCompanionBox(placeRef);
  useFlinch(() => (slot.fps > 0 ? placeRef.current : null));

  const isSeen = slot.fps > 0;
  return (
    <div
      ref={placeRef}
      // Keeps the feet in place while a press squeezes the figure.
      style={{ position: 'relative', height: slot.height, transformOrigin: 'bottom' }}
    >
      {arrival?.mode === 'wait' && (
        <WaitingLine
          name={name}
          isSeen={isSeen}
          height={slot.height}
          isQuiet={arrival.quiet === true}
        />
      )}
      {(arrival?.mode === 'enter' || arrival?.mode === 'show') && (
        <Entrance
          kind={kind}
          isSeen={isSeen}
          isEntering={arrival.mode === 'enter'}
          height={slot.height}
          onArrived={arrive}
        >
          <CompanionFigure slot={slot} room={room} onKind={setKind} />
        </Entrance>
      )}
    </div>
  );
}

/** A click keeps the companion from going for a walk for this long. */
const POKE_HOLD_MS = 8000;

interface CompanionFigureProps extends CompanionPlaceProps {
  onKind: (kind: AnimaShownKind) => void;
}

function CompanionFigure({ slot, room, onKind }: CompanionFigureProps) {
  const isBusy = useHost(({ busy }) => busy);
  const hasVoice = useHost(({ voice }) => voice);
  const { speaking, emotion, face, lookSeq } = useCompanionLine();
  const [isHeld, hold] = useMoment(POKE_HOLD_MS);
  useEffect(() => roomHost.onPoke(hold), [hold]);
  const isTalking = speaking || hasVoice;
  useSyllables(isTalking && slot.fps > 0);
  return (
    <RoomAvatar
      slot={slot}
      emotion={emotion}
      onKind={onKind}
      characterId={room.characterId}
      name={room.name}
      portrait={room.portrait}
      use={room.state.avatar?.kind === 'live2d' ? 'imported' : 'kez'}
      busy={isBusy || isHeld}
      speaking={isTalking}
      levelRef={mouth}
      face={face ?? undefined}
      faceSeq={lookSeq}
    />
  );
}
