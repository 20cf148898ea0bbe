/*
 * Keeps the notices state in one validated file and answers whether a popup was already shown.
 * Invalid parts are repaired or dropped one by one, so one bad entry doesn't cost the rest.
 */
import { z } from 'zod';
import { paths } from '../profile/paths';
import { record, validEntries } from '../storage/record';

const IDS_KEPT = 500;

const nonEmptyText = z.string().min(1);
const NoticeSchema = z.object({
  id: nonEmptyText,
  title: nonEmptyText,
  body: z.string(),
  date: z.string().catch(''),
});

/**
 * Duplicates go before the cut; otherwise a repeated id would push out an old one. A repeated id
 * keeps its first place, so showing it again doesn't make it newer.
 */
const ids = validEntries(nonEmptyText).transform((ids) => [...new Set(ids)].slice(-IDS_KEPT));

const StateSchema = z.object({
  version: z.literal(1).catch(1),
  notices: validEntries(NoticeSchema).transform((notices) =>
    notices.filter(({ id }, i) => notices.findIndex((notice) => notice.id === id) === i),
  ),
  announcedIds: ids,
  readIds: ids,
  popupShownIds: ids,
});

/** The notices that were shown on this device, for all accounts. */
const notices = record(paths.noticesStatePath, StateSchema);

export const wasPopupShown = async (id: string): Promise<boolean> =>
  (await notices.read()).popupShownIds.includes(id);

export async function markStartupPopupShown(id: string): Promise<void> {
  await notices.change((state) => ({ ...state, popupShownIds: [...state.popupShownIds, id] }));
}
