import type { Character } from '#shared/character';
import type { AnimaShownKind } from '#shared/faces/anima';
import type { RoomPresetId } from '#shared/rooms/names';
import { plainRoomState, type RoomState } from '#shared/rooms/state';
import { resolveKind } from '../../avatar/figure/resolveKind';
import { builtInPicture } from '../../components/builtInPicture';
import { portraitSrc } from '../../components/portraitSrc';
import { kez } from '../../link/kez';
import { inProfile } from '../../link/profileStore';

/** What is needed to move a companion onto the desktop. */
export interface MoveInPlan {
  /** The companion's first room; `null` if she already has one. */
  firstRoom: RoomState | null;
  preset: RoomPresetId | null;
  packs: number;
  /** The figure as which the companion will be shown. */
  look: AnimaShownKind;
}

export const pictureOf = ({ id, portrait_image }: Character): string | null =>
  portraitSrc(portrait_image) ?? builtInPicture(id) ?? null;

/** Prepares the move. Rejects if the room can't be read: a new one would otherwise replace it. */
export async function planMoveIn(companion: Character): Promise<MoveInPlan> {
  const { id } = companion;
  const portraitUrl = pictureOf(companion);
  const [packs, room, { kind }] = await inProfile(
    Promise.all([
      kez.kezlinkPacks(),
      kez.kezlinkRoomGet(id),
      resolveKind({ characterId: id, use: 'auto', facepack: undefined, portraitUrl }, new Set()),
    ]),
  );
  const pack = packs.find((each) => each.id === 'cozy') ?? packs[0];
  const firstRoom = !room.saved && pack ? plainRoomState(pack.manifest) : null;
  const preset = room.saved ? room.state.preset : (firstRoom?.preset ?? null);
  return { firstRoom, preset, packs: packs.length, look: kind };
}
