import { useEffect, useState } from 'react';
import { type Message, msg } from '#shared/i18n/message';
import { findItem } from '#shared/rooms/resolve';
import type { PlacedItem } from '#shared/rooms/state';
import { ScreenReaderText } from '../../components/ScreenReaderText';
import { t } from '../../i18n/lang';
import { roomOf, useEditorStore } from '../editorStore';
import { isDirty } from '../history';
import { packWords } from '../packWords';

type Editor = ReturnType<typeof useEditorStore.getState>;

/** Announces changes of the room to screen readers. */
export function RoomAnnouncer() {
  const [announcement, setAnnouncement] = useState({ text: '', step: 0 });
  useEffect(
    () =>
      useEditorStore.subscribe((after, before) => {
        const text = announcementFor(after, before);
        // While a key is held down, all its changes belong to one step.
        if (text) setAnnouncement({ text, step: after.history?.past.length ?? 0 });
      }),
    [],
  );
  return (
    <ScreenReaderText aria-live="polite" about={`${announcement.step}`}>
      {announcement.text}
    </ScreenReaderText>
  );
}

function announcementFor(after: Editor, before: Editor): string | undefined {
  const { history } = after;
  if (!history || !before.history) return undefined;
  if (before.saving === 'saving' && after.saving === 'idle' && !isDirty(history)) return t('Saved');
  if (history.present === before.history.present) return undefined;
  const room = roomOf(after);
  const isSameRoom = history.present.preset === before.history.present.preset;
  const item = isSameRoom && itemAnnouncement(history.present.items, before.history.present.items);
  const name = room && item && findItem(room.manifest, item.id)?.name;
  if (name) return t(item.what, { thing: t(packWords(name)) });
  // A control announces its own change, but not that the change was undone.
  return history.past.length < before.history.past.length ? t('Undone') : undefined;
}

interface ItemAnnouncement {
  id: string;
  what: Message;
}

function itemAnnouncement(
  after: readonly PlacedItem[],
  before: readonly PlacedItem[],
): ItemAnnouncement | undefined {
  const added = after.find((item) => !before.includes(item));
  const removed = before.find((item) => !after.includes(item));
  if (after.length > before.length && added) return { id: added.id, what: msg('{thing} added') };
  if (after.length < before.length && removed)
    return { id: removed.id, what: msg('{thing} removed') };
  if (added?.id !== removed?.id || !added || !removed) return undefined;
  const what = changeOf(added, removed);
  return what && { id: added.id, what };
}

function changeOf(after: PlacedItem, before: PlacedItem): Message | undefined {
  const [dx, dy] = [after.x - before.x, after.y - before.y];
  if (Math.abs(dx) > Math.abs(dy)) {
    return dx < 0 ? msg('{thing} moved left') : msg('{thing} moved right');
  }
  if (dy !== 0) return dy < 0 ? msg('{thing} moved up') : msg('{thing} moved down');
  if (Boolean(after.flip) !== Boolean(before.flip)) return msg('{thing} turned around');
  const growth = (after.scale ?? 1) - (before.scale ?? 1);
  if (growth === 0) return undefined;
  return growth > 0 ? msg('{thing} is larger') : msg('{thing} is smaller');
}
