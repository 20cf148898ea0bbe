import { setTimeout as sleep } from 'node:timers/promises';
import { z } from 'zod';
import type { ChatDraft } from '#shared/chatMessage';
import { CHAT_TEXT_MAX } from '#shared/limits';
import { paths } from '../profile/paths';
import { withFileLock } from '../storage/fileLock';
import { writeJson } from '../storage/files';
import { record } from '../storage/record';

/** Else whoever types would have the disk busy with every letter. */
const PAUSE_MS = 300;

export const DraftsSchema = z.record(
  z.string(),
  z.object({
    text: z.string(),
    replyTo: z
      .object({
        role: z.enum(['user', 'companion']),
        text: z.string().transform((text) => text.slice(0, CHAT_TEXT_MAX)),
      })
      .nullable(),
  }),
);

type Drafts = Record<string, ChatDraft>;

const file = record(paths.draftsPath, z.object({ drafts: DraftsSchema.catch({}) }));

/** What the user has begun to write, by companion. */
export const readDrafts = async (): Promise<Drafts> => (await file.read()).drafts;

interface Writing {
  path: string;
  drafts: Drafts;
  done: Promise<void>;
}

let next: Writing | undefined;

/** Settles once these are stored, or newer ones in their place. */
export function keepDrafts(drafts: Drafts): Promise<void> {
  const path = paths.draftsPath();
  if (next?.path === path) {
    next.drafts = drafts;
    return next.done;
  }
  const mine: Writing = { path, drafts, done: sleep(PAUSE_MS).then(() => write(mine)) };
  next = mine;
  return mine.done;
}

function write(mine: Writing): Promise<void> {
  if (next === mine) next = undefined;
  const { path, drafts } = mine;
  return withFileLock(path, () => writeJson(path, { drafts }));
}
