import { z } from 'zod';
import { parseObjectText } from '#shared/json';
import { paths } from '../profile/paths';
import { logger } from '../service/log';
import { atomicWrite } from '../storage/durable';
import { withFileLock } from '../storage/fileLock';
import { readIfThere, writeJson } from '../storage/files';

const IDS_KEPT = 500;

const filled = z.string().min(1);
const NoticeSchema = z.object({
  id: filled,
  title: filled,
  body: z.string(),
  date: z.string().catch(''),
});

const soundOnly = <T>(schema: z.ZodType<T>) =>
  z
    .array(z.unknown())
    .catch([])
    .transform((entries) => entries.flatMap((entry) => schema.safeParse(entry).data ?? []));
const ids = soundOnly(filled).transform((ids) => [...new Set(ids)].slice(-IDS_KEPT));

/** What this device has seen of the feed, whoever is signed in. */
const StateSchema = z
  .object({
    version: z.literal(1).catch(1),
    notices: soundOnly(NoticeSchema).transform((notices) =>
      notices.filter(({ id }, i) => notices.findIndex((notice) => notice.id === id) === i),
    ),
    announcedIds: ids,
    readIds: ids,
    popupShownIds: ids,
  })
  .catch({ version: 1, notices: [], announcedIds: [], readIds: [], popupShownIds: [] });

/** A file that can't be read now fails the caller: taken for empty, it would bring old popups back. */
async function loadNoticesState() {
  const text = await readIfThere(paths.noticesStatePath());
  const stored = parseObjectText(text);
  if (text !== undefined && !stored) {
    logger.warn('noticesStore: notices.json is not valid JSON; resetting to defaults');
  }
  return StateSchema.parse(stored);
}

export const wasPopupShown = (id: string): Promise<boolean> =>
  withFileLock(paths.noticesStatePath(), async () =>
    (await loadNoticesState()).popupShownIds.includes(id),
  );

export const markStartupPopupShown = (id: string): Promise<void> =>
  withFileLock(paths.noticesStatePath(), async () => {
    const state = await loadNoticesState();
    if (state.popupShownIds.includes(id)) return;
    const next = StateSchema.parse({ ...state, popupShownIds: [...state.popupShownIds, id] });
    await writeJson(paths.noticesStatePath(), next, atomicWrite);
  });
