import { z } from 'zod';
import type { LibraryAvatar } from '#shared/faces/avatarLibrary';
import { assertScopedTurn, trackScopedWrite } from '../../profile/barrier';
import { paths } from '../../profile/paths';
import { record } from '../../storage/record';

const MAX = 500;

type Version = Pick<LibraryAvatar, 'id' | 'rev'>;

/** The revision of each avatar that is not to come here again: it is no good, or was removed. */
const refused = record(paths.avatarLibrarySkipPath, z.record(z.string(), z.string()));

export const isRefused = async ({ id, rev }: Version) => (await refused.read())[id] === rev;

/** The newest stand last, and the oldest go. */
export const refuse = ({ id, rev }: Version) =>
  edit(({ [id]: _, ...others }) =>
    Object.fromEntries([...Object.entries(others), [id, rev]].slice(-MAX)),
  );

/** Somebody wants it after all. */
export const welcome = (id: string) => edit(({ [id]: _, ...others }) => others);

function edit(change: Parameters<typeof refused.change>[0]): Promise<unknown> {
  assertScopedTurn();
  return trackScopedWrite(refused.change(change));
}
