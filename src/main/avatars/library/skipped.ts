import { z } from 'zod';
import type { LibraryAvatar } from '#shared/faces/avatarLibrary';
import { assertScopedTurn, trackScopedWrite } from '../../profile/barrier';
import { paths } from '../../profile/paths';
import { record } from '../../storage/record';

const MAX = 500;

type Version = Pick<LibraryAvatar, 'id' | 'rev'>;

/** The revision of each avatar not to download again, because it is broken or was removed. */
const skipped = record(paths.avatarLibrarySkipPath, z.record(z.string(), z.string()));

export const isSkipped = async ({ id, rev }: Version) => (await skipped.read())[id] === rev;

/** Stops the download of this revision. Beyond `MAX` entries, the oldest are dropped. */
export const skipAvatar = ({ id, rev }: Version) =>
  edit(({ [id]: _, ...others }) =>
    Object.fromEntries([...Object.entries(others), [id, rev]].slice(-MAX)),
  );

/** Allows the download of an avatar again, because the user chose it. */
export const unskipAvatar = (id: string) => edit(({ [id]: _, ...others }) => others);

function edit(change: Parameters<typeof skipped.change>[0]): Promise<unknown> {
  assertScopedTurn();
  return trackScopedWrite(skipped.change(change));
}
