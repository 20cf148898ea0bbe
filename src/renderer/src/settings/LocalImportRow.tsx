import { useEffect, useState } from 'react';
import type { LocalPeek } from '#shared/localImport';
import ImportLocalProfileModal from '../account/ImportLocalProfileModal';
import {
  endImportOffer,
  hasImportableLeftovers,
  partyFullLines,
  partyInTheWay,
  trackPartyFull,
} from '../account/localImport';
import { readProfile } from '../account/readProfile';
import { Button } from '../components/Button';
import { Row } from '../components/Row';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useDataStore } from '../stores/dataStore';

/** Offers again to import companions that were created before signing in. */
export function LocalImportRow() {
  const t = useT();
  const characters = useDataStore((state) => state.characters);
  const [peek, setPeek] = useState<LocalPeek | null>(null);
  const [open, setOpen] = useState(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a removed companion may free a slot
  useEffect(() => {
    let isWanted = true;
    kez.profilePeekLocal().then(
      (found) => isWanted && setPeek(found),
      () => isWanted && setPeek(null),
    );
    return () => {
      isWanted = false;
    };
  }, [characters]);

  const isOffered = peek !== null && hasImportableLeftovers(peek);
  const fullParty = isOffered ? partyInTheWay(peek) : undefined;
  const isBlocked = fullParty !== undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: track it once
  useEffect(() => {
    if (fullParty) trackPartyFull('settings', fullParty);
  }, [isBlocked]);

  if (!isOffered) return null;
  return (
    <Row
      label={t('Companions from before you signed in')}
      hint={fullParty && partyFullLines(fullParty).hint}
    >
      <Button kind="secondary" size="sm" disabled={isBlocked} onClick={() => setOpen(true)}>
        {t('Bring over')}
      </Button>
      {open && (
        <ImportLocalProfileModal
          existingAccount
          peek={peek}
          entry="settings"
          onDone={() => {
            setOpen(false);
            endImportOffer();
            // Show the imported companions, and perhaps an imported name.
            void readProfile();
          }}
        />
      )}
    </Row>
  );
}
