import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { parseObjectText } from '#shared/json';
import { clamp } from '#shared/numbers';
import { kez } from '../../link/kez';
import { profileStore } from '../../link/profileStore';
import { useDataStore } from '../../stores/dataStore';
import { movedInId, useKezlinkStore } from '../../stores/kezlinkStore';
import { profileNote } from '../../stores/profileNote';
import { introSeen } from '../flows/profileFlags';

const HOUR = 3_600_000;
/** New users get the offer no earlier than a day after their first run. */
const NEW_USER_DELAY_MS = 24 * HOUR;
const SNOOZE_MS = 72 * HOUR;
const MAX_OFFERS = 2;

/** The stored history of the offer, across all runs. */
interface TourRecord {
  offers: number;
  /** When a new user finished the first run. */
  onboardedAt?: number;
  snoozedUntil?: number;
  done?: true;
}

const note = profileNote('kez.kezlinkTour.v1');

export function parseTourRecord(text: string | null): TourRecord {
  const stored = parseObjectText(text ?? '');
  const number = (value: unknown) => (Number.isFinite(value) ? (value as number) : undefined);
  const { offers, onboardedAt, snoozedUntil, done } = stored ?? {};
  return {
    offers: clamp(Math.round(number(offers) ?? 0), 0, 9),
    ...(number(onboardedAt) !== undefined && { onboardedAt: number(onboardedAt) }),
    ...(number(snoozedUntil) !== undefined && { snoozedUntil: number(snoozedUntil) }),
    ...(done === true && { done }),
  };
}

const readRecord = () => parseTourRecord(note.read());

function changeRecord(change: (record: TourRecord) => TourRecord): TourRecord {
  const record = change(readRecord());
  note.write(JSON.stringify(record));
  return record;
}

const withoutFurtherOffers = ({ snoozedUntil: _, ...record }: TourRecord): TourRecord => ({
  ...record,
  done: true,
});

export const afterNotNow = (record: TourRecord, now: number): TourRecord =>
  record.offers >= MAX_OFFERS
    ? withoutFurtherOffers(record)
    : { ...record, snoozedUntil: now + SNOOZE_MS };

type Audience = 'new' | 'existing';

interface OfferConditions {
  now: number;
  /** The user has already seen a companion move there. */
  isKnown: boolean;
  hasCompanion: boolean;
}

/** Decides whether to offer the tour now, later or never. */
export function tourDecision(
  record: TourRecord,
  { now, isKnown, hasCompanion }: OfferConditions,
): Audience | 'later' | 'never' {
  if (record.done || isKnown) return 'never';
  if (!hasCompanion) return 'later';
  if (record.offers >= MAX_OFFERS) return 'never';
  const { onboardedAt, snoozedUntil = 0 } = record;
  if (onboardedAt !== undefined && now - onboardedAt < NEW_USER_DELAY_MS) return 'later';
  if (now < snoozedUntil) return 'later';
  return onboardedAt === undefined ? 'existing' : 'new';
}

export interface Tour {
  step: 'offer' | 'button' | 'room';
  /** The companion who could get a room. */
  characterId: string;
  audience: Audience;
  offer: number;
}

/** The tour of the desktop rooms; `null` if there is none. */
export const useRoomTourStore = profileStore({
  tour: null as Tour | null,
  /** This run began with the first-run questions, which is enough for now. */
  hasOnboarded: false,
});
const { getState: get, setState: set } = useRoomTourStore;

/** Notes that this run began with the first-run questions. */
export function noteFirstRun({ isNew }: { isNew: boolean }): void {
  set({ hasOnboarded: true });
  if (!isNew) return;
  changeRecord((record) =>
    record.onboardedAt !== undefined || record.offers > 0 || record.done
      ? record
      : { ...record, onboardedAt: Date.now() },
  );
}

/** Returns the companion with whom the user talked last, otherwise the guide. */
export function pickTourCompanion(
  companions: readonly { id: string; last_chatted?: string | null }[],
): string | null {
  const met = companions.filter(({ last_chatted }) => last_chatted);
  const [latest] = met.toSorted((a, b) =>
    (a.last_chatted ?? '') < (b.last_chatted ?? '') ? 1 : -1,
  );
  const guide = companions.find(({ id }) => id === DEFAULT_CHARACTER_UUIDS.juk);
  return (latest ?? guide ?? companions[0])?.id ?? null;
}

export function offerRoomTour(): void {
  if (get().hasOnboarded) return;
  const characterId = pickTourCompanion(useDataStore.getState().characters);
  const record = readRecord();
  const decision = tourDecision(record, {
    now: Date.now(),
    isKnown: introSeen.isSet() || movedInId(useKezlinkStore.getState().status) !== null,
    hasCompanion: characterId !== null,
  });
  if (decision === 'never' && !record.done) changeRecord(withoutFurtherOffers);
  if (decision === 'later' || decision === 'never' || !characterId) return;
  const { offers: offer } = changeRecord((old) => ({ ...old, offers: old.offers + 1 }));
  set({ tour: { step: 'offer', characterId, audience: decision, offer } });
  track('offered');
}

type Action = 'offered' | 'sure' | 'not_now' | 'completed' | 'dropped';

function track(action: Action, more: { snoozed?: boolean; step?: string } = {}): void {
  const { audience = 'existing', offer = 1 } = get().tour ?? {};
  kez.track('kezlink_tour', { action, audience, offer_n: offer, ...more });
}

/** Shows the next step of the tour. */
export const showInTour = (step: Tour['step']) =>
  set(({ tour }) => ({ tour: tour && { ...tour, step } }));

export function acceptTour(): void {
  track('sure');
  changeRecord(withoutFurtherOffers);
  showInTour('button');
}

export function putOffTour(): void {
  const record = changeRecord((old) => afterNotNow(old, Date.now()));
  track('not_now', { snoozed: !record.done });
  set({ tour: null });
}

/** Ends the tour, at its last step or earlier. */
export function endTour(how: 'completed' | 'dropped'): void {
  track(how, how === 'dropped' ? { step: get().tour?.step } : {});
  changeRecord(withoutFurtherOffers);
  set({ tour: null });
}
