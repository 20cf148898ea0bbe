import { msg } from '#shared/i18n/message';
import type { LocalImportResult, LocalPeek, PartyFit } from '#shared/localImport';
import { t } from '../i18n/lang';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

export const PARTY_FULL_LINE = msg(
  'Your party is full, so your companions from this computer stayed here. Free a slot, then bring them over from Settings.',
);

/** What to do before companions can be brought over into a party that lacks slots for them. */
export function partyFullLines({ count, incoming, limit }: PartyFit) {
  const n = count + incoming - limit;
  return count >= limit && n === 1
    ? {
        stayed: t(PARTY_FULL_LINE),
        hint: t('Your party is full. Free a slot to bring them over.'),
      }
    : {
        stayed: t(
          'Your companions from this computer stayed here. Free {n, plural, one {# more slot} other {# more slots}} in your party, then bring them over from Settings.',
          { n },
        ),
        hint: t(
          'Free {n, plural, one {# more slot} other {# more slots}} in your party to bring them over.',
          { n },
        ),
      };
}

/** Where the offer is made: once after a sign-in, or whenever the user asks in the settings. */
type ImportEntry = 'sign_in' | 'onboarding' | 'boot' | 'settings';

export interface ImportOffer {
  peek: LocalPeek;
  /** The account has been used before. */
  existingAccount: boolean;
  entry: ImportEntry;
}

/** What the account just signed in is offered of the companions made before. */
export const useImportOffer = profileStore<{
  offer: ImportOffer | null;
  fullParty: PartyFit | null;
}>({
  offer: null,
  fullParty: null,
});
const { setState: set } = useImportOffer;

/** Somebody is left whom the user knows; the guide doesn't count until they have talked. */
export const hasImportableLeftovers = (peek: LocalPeek): boolean =>
  [...peek.migratableCharacterIds, ...peek.memoryOnlyCharacterIds].some(
    (id) => !peek.untouchedSeedIds.includes(id),
  );

/** The party that has no room for everybody; undefined if it has. */
export const partyInTheWay = ({ party }: LocalPeek): PartyFit | undefined =>
  party?.fits === false ? party : undefined;

/**
 * Offers what there is to bring over, if anything, and answers whether it did. Without an answer
 * there is no offer.
 */
export async function offerLocalImport(
  entry: ImportEntry,
  existingAccount: boolean,
): Promise<boolean> {
  const peek = await inProfile(kez.profilePeekLocal()).catch(() => null);
  if (!peek || !(hasImportableLeftovers(peek) || (peek.mcUsername && !existingAccount))) {
    return false;
  }
  const fullParty = partyInTheWay(peek);
  if (fullParty) {
    set({ fullParty });
    trackPartyFull(entry, fullParty);
    noteOffered();
    return false;
  }
  set({ offer: { peek, existingAccount, entry } });
  return true;
}

/** Makes up for an offer that a sign-in had no time for. */
export async function offerLocalImportOnce(): Promise<void> {
  const { offered } = await inProfile(kez.profileImportOffered('get')).catch(() => ({
    offered: true,
  }));
  if (!offered) await offerLocalImport('boot', true);
}

/** Whether it was taken or not, it isn't made again by itself. */
export function endImportOffer(): void {
  set({ offer: null });
  noteOffered();
}

export const dismissPartyFull = () => set({ fullParty: null });

const noteOffered = () => void kez.profileImportOffered('set').catch(() => {});

export function trackPartyFull(entry: ImportEntry, party?: PartyFit): void {
  const { count = -1, incoming = -1, limit = -1 } = party ?? {};
  kez.track('local_import_party_full', { entry, party_count: count, incoming, limit });
}

export function trackImportResult(
  entry: ImportEntry,
  outcome: 'imported' | 'failed' | 'party_full' | 'declined',
  result?: LocalImportResult | null,
): void {
  const [imported_n, failed_n] = [result?.imported.length ?? 0, result?.failed.length ?? 0];
  kez.track('local_import_result', { entry, outcome, imported_n, failed_n });
}
