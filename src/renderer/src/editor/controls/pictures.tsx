import { type DrawnLayer, roomDrawPlan } from '#shared/rooms/drawing/plan';
import type { Component, RoomManifest } from '#shared/rooms/manifest';
import { BLANK_FRAME, type RoomTime } from '#shared/rooms/names';
import type { PatternDef } from '#shared/rooms/patterns/definitions';
import { defaultRoomState, type RoomState, type SlotChoice } from '#shared/rooms/state';
import { NothingIcon } from '../../room/icons';
import { type EditorPack, useRoom } from '../editorStore';
import { devicePixels, useSettled, useThumbnail } from '../thumbnails/useThumbnail';
import styles from './pictures.module.css';

/** How long a change must rest before the thumbnails follow. */
const PART_MS = 140;
const ROOM_MS = 300;

type Look = Omit<SlotChoice, 'id'>;

/** Returns the layer that draws a piece as in its room, at its own size. */
function layerOf(manifest: RoomManifest, { id, slot }: Component, look?: Look): DrawnLayer {
  const bare = defaultRoomState(manifest.id);
  const room: RoomState =
    slot === 'item'
      ? { ...bare, items: [{ ...look, id, x: 0, y: 0 }] }
      : { ...bare, slots: { [slot]: { ...look, id } } };
  const { layers } = roomDrawPlan(manifest, room, 'day', { avatar: false });
  const layer = layers.find((it) => it.kind !== 'avatar' && it.component.id === id) as DrawnLayer;
  return layer.kind === 'item' ? { ...layer, scale: 1, sink: null, clip: undefined } : layer;
}

interface PartPictureProps {
  component: Component;
  /** Its colours and pattern, if not the defaults. */
  look?: Look;
  /** Fills the whole square. */
  cover?: boolean;
}

/** A thumbnail of one piece by day. */
export function PartPicture({ component, look, cover = false }: PartPictureProps) {
  const { pack, manifest } = useRoom();
  const isBlank = Object.values(component.frames).every((frame) => frame?.src === BLANK_FRAME);
  return (
    <span className={styles.square}>
      {isBlank ? (
        <NothingIcon size={26} />
      ) : (
        <DrawnPart
          pack={pack}
          manifest={manifest}
          component={component}
          look={look}
          cover={cover}
        />
      )}
    </span>
  );
}

function DrawnPart(props: PartPictureProps & { pack: EditorPack; manifest: RoomManifest }) {
  const { pack, manifest, component, cover = false } = props;
  const look = useSettled(props.look, PART_MS);
  const size = devicePixels(88);
  const { tint, pattern, accent, cycle } = look ?? {};
  const url = useThumbnail(
    JSON.stringify([pack.id, pack.rev, component.id, size, cover, tint, pattern, accent, cycle]),
    () => {
      const layer = layerOf(manifest, component, look);
      return { kind: 'part', layer, canvas: manifest.canvas, size, cover };
    },
    pack.resolve,
  );
  return url && <img src={url} alt="" draggable={false} />;
}

interface RoomPictureProps {
  pack: EditorPack;
  state: RoomState;
  time: RoomTime;
  /** The width on the screen in CSS pixels. */
  width: number;
}

/** A thumbnail of a whole room, without the companion. */
export function RoomPicture({ pack, time, width, ...room }: RoomPictureProps) {
  const state = useSettled(room.state, ROOM_MS);
  const pixels = devicePixels(width);
  const url = useThumbnail(
    JSON.stringify([pack.id, pack.rev, state.slots, state.items, time, pixels]),
    () => {
      const plan = roomDrawPlan(pack.manifest, state, time, { avatar: false });
      return { kind: 'room', plan, width: pixels };
    },
    pack.resolve,
  );
  return <span className={styles.room}>{url && <img src={url} alt="" draggable={false} />}</span>;
}

/** Returns how often a pattern repeats across its thumbnail. */
function repeats({ period }: PatternDef): number {
  const longest = Math.max(...period);
  if (longest >= 140) return 2;
  return longest >= 80 ? 3 : 4.5;
}

interface PatternPictureProps {
  pattern: PatternDef;
  base: string;
  accent: string;
}

/**
 * A thumbnail of a pattern. Only its shape is drawn; CSS adds the colours, so they change at once.
 */
export function PatternPicture({ pattern, base, accent }: PatternPictureProps) {
  const { pack } = useRoom();
  const url = useThumbnail(
    JSON.stringify([pack.id, pack.rev, pattern.id]),
    () => ({ kind: 'pattern', def: pattern }),
    pack.resolve,
  );
  return (
    <span className={styles.pattern} style={{ background: accent }}>
      {url && (
        <span
          style={{
            background: base,
            maskImage: `url(${url})`,
            maskSize: `${100 / repeats(pattern)}% auto`,
          }}
        />
      )}
    </span>
  );
}
