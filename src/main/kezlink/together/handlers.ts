import { z } from 'zod';
import { IpcChannel } from '#shared/ipc/contract';
import { isRecord } from '#shared/json';
import { isRoomPresetId } from '#shared/rooms/names';
import type { RoomState } from '#shared/rooms/state';
import { listen } from '../../ipc/handle';
import { errorName, logger } from '../../service/log';
import { isRoomCharacterId, roomContextOf, roomSource } from '../rooms/rooms';
import { closeTogether, openTogether, togetherByToken } from './session';

const { kezlink } = IpcChannel;

/** Each time that the editor opens has one of its own. */
const TokenSchema = z.string().regex(/^[\w-]{6,64}$/);
const IdSchema = z.string().refine(isRoomCharacterId);

const SessionSchema = z.object({
  phase: z.enum(['open', 'close']),
  token: TokenSchema,
  characterId: IdSchema,
});
const SyncSchema = z.object({
  token: TokenSchema,
  characterId: IdSchema,
  state: z.custom<RoomState>((state) => isRecord(state) && isRoomPresetId(state.preset)),
});

const warn = (what: string) => (error: unknown) =>
  logger.warn(`[kezlink] editor ${what}: ${errorName(error)}`);

/** The editors that are open: one may close while her room is still being read. */
const open = new Set<string>();

listen(kezlink.editorSession, [SessionSchema], ({ phase, token, characterId }) => {
  if (phase === 'open') opened(token, characterId).catch(warn('open'));
  else closed(token);
});
listen(kezlink.editorSync, [SyncSchema], ({ token, characterId, state }) => {
  synced(token, characterId, state).catch(warn('sync'));
});

/** Who lives on the desktop watches how her room is decorated. */
async function opened(token: string, characterId: string): Promise<void> {
  open.add(token);
  const room = await roomSource.getRoom(characterId);
  if (room && open.has(token)) openTogether(token, characterId, room);
}

function closed(token: string): void {
  open.delete(token);
  closeTogether(token);
}

async function synced(token: string, characterId: string, state: RoomState): Promise<void> {
  if (togetherByToken(token)?.characterId !== characterId) return;
  const room = await roomContextOf({ ...state });
  if (room) togetherByToken(token)?.sync(room);
}
