import { z } from 'zod';
import { IpcChannel } from '#shared/ipc/contract';
import { isRecord } from '#shared/json';
import { isRoomPresetId } from '#shared/rooms/names';
import type { RoomState } from '#shared/rooms/state';
import type { EditorSync } from '#shared/rooms/together';
import { listen } from '../../ipc/handle';
import { onProfileEnd } from '../../service/endings';
import { errorName, loggerFor } from '../../service/log';
import { onPageEnd, type PageEnd } from '../../windows/pageEnd';
import { isRoomCharacterId, roomContextOf, roomSource } from '../rooms/rooms';
import { awaitPause } from './liveLines';
import { type OpenEditor, reactTo } from './reactions';
import { closeTogether, openTogether, togetherByToken } from './session';

const logger = loggerFor('kezlink');

const { kezlink } = IpcChannel;

/** Identifies one opened editor. */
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
  isHers: z.boolean(),
});

const warn = (what: string) => (error: unknown) =>
  logger.warn(`editor ${what}: ${errorName(error)}`);

const EDITORS_MAX = 8;

/** The open editors by token. */
const open = new Map<string, OpenEditor>();

onProfileEnd('editors of rooms', () => open.clear());

listen(kezlink.editorSession, [SessionSchema], ({ phase, token, characterId }, page) => {
  onPageEnd(page, closeAll);
  const work = phase === 'open' ? onOpen(token, characterId) : onClose(token);
  work.catch(warn(phase));
});
listen(kezlink.editorSync, [SyncSchema], (sync) => {
  onSync(sync).catch(warn('sync'));
});

async function onOpen(token: string, characterId: string): Promise<void> {
  if (open.has(token)) return;
  const reading = roomSource.getRoom(characterId);
  const before = reading.catch(() => null);
  for (const oldest of [...open.keys()].slice(0, 1 - EDITORS_MAX)) open.delete(oldest);
  open.set(token, { characterId, openedAt: performance.now(), before });
  await join(token, characterId, reading);
}

/** Lets the companion watch the editor, if she lives on the desktop. */
async function join(
  token: string,
  characterId: string,
  reading = roomSource.getRoom(characterId),
): Promise<void> {
  const room = await reading;
  if (room && open.has(token)) openTogether(token, characterId, room);
}

async function onClose(token: string): Promise<void> {
  const editor = open.get(token);
  open.delete(token);
  const together = closeTogether(token);
  if (editor) await reactTo(editor, together);
}

/** Closes all editors of a page that is gone. A reloading page has already reported their end. */
function closeAll(how: PageEnd): void {
  if (how === 'renderer_reload') return;
  for (const token of open.keys()) onClose(token).catch(warn('close'));
}

async function onSync({ token, characterId, state, isHers }: EditorSync): Promise<void> {
  if (open.get(token)?.characterId !== characterId) return;
  const room = await roomContextOf({ ...state });
  // The companion may have moved in since the editor opened.
  if (!togetherByToken(token)) await join(token, characterId);
  const session = togetherByToken(token);
  if (room && session?.sync(room, isHers)) awaitPause(session);
}
