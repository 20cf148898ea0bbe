import type { RoomPayload } from '#shared/rooms/pack';
import { getCharacter } from '../../companions/characters';
import { loadConfig } from '../../config/store';
import { hostPortrait } from '../hostAnswers';
import type { ToHost } from '../pipe';
import { loadPack } from '../rooms/packs';

/** Returns everything that the host needs to show the companion in her room. */
export async function roomMessage(room: RoomPayload): Promise<Extract<ToHost, { type: 'room' }>> {
  const [companion, config] = await Promise.all([
    getCharacter(room.characterId).catch(() => null),
    loadConfig().catch(() => null),
  ]);
  const pack = room.pack && (await loadPack(room.pack.id));
  const portrait = await hostPortrait(companion?.portrait_image ?? null);
  return {
    type: 'room',
    payload: {
      ...room,
      portrait: portrait.url,
      name: companion?.name ?? '',
      uiLanguage: config?.ui_language ?? null,
    },
    files: [...(pack?.files ?? [])],
    portraitFile: portrait.file,
  };
}
