import { msg } from '#shared/i18n/message';
import type { LocalImportResult, LocalPeek, PartyFit } from '#shared/localImport';
import { t } from '../i18n/lang';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

export const PARTY_FULL_LINE = msg(
  'Your party is full, so your companions from this computer stayed here. Free a slot, then bring them over from Settings.',
);

/** Returns what the user has to do first if the party has too few free slots for an import. */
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

/** Where the import is offered: once after signing in, or in the settings. */
type ImportEntry = 'sign_in' | 'onboarding' | 'boot' | 'settings';

export interface ImportOffer {
  peek: LocalPeek;
  /** The account isn't new. */
  existingAccount: boolean;
  entry: ImportEntry;
}

/** The offer to import companions into the account that has just signed in. */
export const useImportOffer = profileStore<{
  offer: ImportOffer | null;
  fullParty: PartyFit | null;
  /** Whether to say that the account uses Kez Cloud instead of the user's own model. */
  leavesOwnModel: boolean;
}>({
  offer: null,
  fullParty: null,
  leavesOwnModel: false,
});
const { setState: set } = useImportOffer;

/** Tells whether there is something to import. The guide only counts after a talk with her. */
export const hasImportableLeftovers = (peek: LocalPeek): boolean =>
  [...peek.migratableCharacterIds, ...peek.memoryOnlyCharacterIds].some(
    (id) => !peek.untouchedSeedIds.includes(id),
  );

/** Returns the party if it has too few free slots for the import. */
export const partyInTheWay = ({ party }: LocalPeek): PartyFit | undefined =>
  party?.fits === false ? party : undefined;

/** Offers the import if there is something to import. Returns whether it did. */
export async function offerLocalImport(
  entry: ImportEntry,
  existingAccount: boolean,
): Promise<boolean> {
  const peek = await inProfile(kez.profilePeekLocal()).catch(() => null);
  set({ leavesOwnModel: peek?.leavesOwnModel === true });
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

/** Makes the offer at a start if it wasn't made after signing in. */
export async function offerLocalImportOnce(): Promise<void> {
  const { offered } = await inProfile(kez.profileImportOffered('get')).catch(() => ({
    offered: true,
  }));
  if (!offered) await offerLocalImport('boot', true);
}

/** Closes the offer. It won't be made again automatically. */
export function endImportOffer(): void {
  set({ offer: null });
  noteOffered();
}

export const dismissPartyFull = () => set({ fullParty: null });

export function dismissModelNotice(): void {
  set({ leavesOwnModel: false });
  noteOffered();
}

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
