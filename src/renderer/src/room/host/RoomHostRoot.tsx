import { type CSSProperties, useMemo, useState } from 'react';
import { DESKTOP_STAGE } from '#shared/rooms/drawing/viewport';
import type { HostRoom } from '#shared/rooms/pack';
import { isPlainRoom } from '#shared/rooms/state';
import type { AvatarSlot } from '../canvas/props';
import { RoomCanvas } from '../canvas/RoomCanvas';
import { kezlinkResolver } from '../draw/files';
import { CompanionPlace } from './CompanionPlace';
import { followCompanionLines, useCompanionLine } from './companionLines';
import { FallbackRoom } from './FallbackRoom';
import { countFrames, sceneReady } from './frames';
import { HostDock } from './HostDock';
import { followHost, useHost } from './hostStore';
import { followCompanionVoice } from './mouth';
import styles from './RoomHostRoot.module.css';
import { SpeechBubble } from './SpeechBubble';

document.title = 'Kez room';
countFrames();
followCompanionLines();
followCompanionVoice();
followHost();

/** The page behind the desktop's icons, with a companion in her room. */
export function Root() {
  const room = useHost((host) => host.room);
  return room && <DesktopRoom room={room} />;
}

function DesktopRoom({ room }: { room: HostRoom }) {
  const { pack, state, name } = room;
  const fps = useHost((host) => host.fps);
  const workArea = useHost((host) => host.workArea);
  const [overlay, setOverlay] = useState<{ color: string; ink: string } | null>(null);
  const resolveUrl = useMemo(() => pack && kezlinkResolver(pack), [pack]);
  const companion = (slot: Pick<AvatarSlot, 'height' | 'fps' | 'time'>) => (
    <CompanionPlace slot={slot} room={room} />
  );
  const paper = overlay?.color ?? pack?.manifest.overlay?.day ?? '#25304f';
  const ink = overlay?.ink ?? (pack ? '#1d1b22' : '#f4f1ee');
  return (
    <main
      className={styles.page}
      data-tone
      style={{ '--paper': paper, '--ink': ink } as CSSProperties}
    >
      {pack && resolveUrl ? (
        <RoomCanvas
          manifest={pack.manifest}
          state={state}
          resolveUrl={resolveUrl}
          fps={fps}
          stage={DESKTOP_STAGE}
          avatar={companion}
          onReady={sceneReady}
          onOverlay={setOverlay}
        />
      ) : (
        <FallbackRoom fps={fps} onReady={sceneReady}>
          {companion}
        </FallbackRoom>
      )}
      <Bubble />
      {workArea && <HostDock workArea={workArea} name={name} isPlain={isPlainRoom(state)} />}
    </main>
  );
}

function Bubble() {
  const line = useCompanionLine((companion) => companion.line);
  const { companionBox, workArea } = useHost();
  const area = workArea ?? { x: 0, y: 0, w: innerWidth, h: innerHeight };
  return (
    line &&
    companionBox && <SpeechBubble key={line.id} text={line.text} her={companionBox} area={area} />
  );
}
