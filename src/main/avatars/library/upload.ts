import { setTimeout as sleep } from 'node:timers/promises';
import { z } from 'zod';
import type { AvatarKind } from '#shared/faces/avatarLibrary';
import type { ProxyAnswer } from '../../hosted/proxyJson';
import { isSecureUrl, putSigned } from '../../hosted/transfers';
import { sha256Of } from '../../service/sha256';
import { capture } from '../../telemetry/analytics';
import { knownList, outdateList, readList } from './lists';
import { ask, change, LibraryError, refusal } from './service';

const BUSY_WAITS_MS = [5000, 15_000];
const POLL_MS = 10_000;
const POLLS = 6;

/** Rounds a size to a tenth of a megabyte, for analytics. */
export const megabytes = (bytes: number): number => Math.round(bytes / 100_000) / 10;

interface Upload {
  kind: AvatarKind;
  bytes: Uint8Array;
  mime: string;
  name?: string;
  makeDefault?: boolean;
}

const PlaceSchema = z.discriminatedUnion('state', [
  z.object({ state: z.literal('exists') }),
  z.object({
    state: z.literal('upload'),
    upload: z.object({ url: z.string().refine(isSecureUrl), path: z.string().min(1) }),
  }),
]);

const AddedSchema = z.object({
  avatar: z.object({
    id: z.guid().optional().catch(undefined),
    rev: z.string().optional().catch(undefined),
    moderation: z.string().optional().catch(undefined),
  }),
});
type AddedAvatar = z.infer<typeof AddedSchema>['avatar'];

/** Adds a file to a companion's library. If the service already has it, nothing is sent. */
export async function upload(
  characterId: string,
  { kind, bytes, mime, name, makeDefault }: Upload,
): Promise<AddedAvatar> {
  const sha256 = sha256Of(bytes);
  const order = { kind, sha256, bytes: bytes.length, mime };
  const { data: place } = PlaceSchema.safeParse(
    await change('POST', `${characterId}/upload`, order),
  );
  if (!place) throw new LibraryError('server');
  if (place.state === 'upload') await putSigned(place.upload.url, bytes, mime);
  const added = await commit(characterId, {
    kind,
    sha256,
    source: 'upload',
    ...(place.state === 'upload' && { staging_path: place.upload.path }),
    ...(name && { name: name.slice(0, 80) }),
    ...(makeDefault && { make_default: true }),
  });
  trackUpload(characterId, {
    kind,
    source: 'user',
    dedupe: place.state === 'exists',
    mb: megabytes(bytes.length),
    moderation: added.moderation,
  });
  outdateList(characterId);
  return added;
}

interface Order {
  kind: AvatarKind;
  sha256: string;
  source: 'upload';
  staging_path?: string;
  name?: string;
  make_default?: boolean;
}

async function commit(characterId: string, order: Order): Promise<AddedAvatar> {
  const answer = await commitWithRetries(`${characterId}/commit`, order);
  if (answer.status === 200) return AddedSchema.safeParse(answer.body).data?.avatar ?? {};
  if (answer.status !== 202) throw refusal(answer);
  // The service is still checking the file.
  for (let polls = 0; polls < POLLS; polls++) {
    await sleep(POLL_MS, undefined, { ref: false });
    const list = await readList(characterId, { fresh: true });
    const added = list?.avatars.find(
      ({ source, kind, sha256 }) =>
        source === 'upload' && kind === order.kind && sha256 === order.sha256,
    );
    if (added) return added;
  }
  throw new LibraryError('processing');
}

async function commitWithRetries(route: string, order: object): Promise<ProxyAnswer> {
  for (const wait of BUSY_WAITS_MS) {
    const answer = await ask('POST', route, order);
    if (answer.status !== 503 || refusal(answer).code !== 'busy') return answer;
    await sleep(wait, undefined, { ref: false });
  }
  return ask('POST', route, order);
}

export const trackUpload = (characterId: string, props: object) =>
  capture('avatar_uploaded', {
    character_id: characterId,
    ...props,
    own_character_public: knownList(characterId)?.character_public,
  });
