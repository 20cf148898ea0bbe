import { useEffect, useState } from 'react';
import { MAX_COMPANION_SLOTS } from '#shared/character';
import type { ChatPreview } from '#shared/chatMessage';
import { changeConfig } from '../app/changeConfig';
import { kez } from '../app/kez';
import { userFacingError } from '../app/userFacingError';
import { Button } from '../components/Button';
import { useT } from '../i18n/lang';
import { useDataStore } from '../stores/dataStore';
import { CompanionCard } from './CompanionCard';
import styles from './HomeGrid.module.css';
import { useMinuteTick } from './minuteTick';
import { useHomeCompanions } from './party';

/** The companions that live with the user. */
export function HomeGrid() {
  const party = useHomeCompanions().slice(0, MAX_COMPANION_SLOTS);
  const [previews, setPreviews] = useState<Record<string, ChatPreview>>({});
  const { loading, failure } = useDataStore();
  useMinuteTick();
  useEffect(() => {
    kez.chatPreviews().then(setPreviews, () => {});
  }, []);

  useEffect(() => void noteWelcome(), []);

  if (party.length === 0) return loading ? <Loading /> : <Nobody failure={failure} />;
  return (
    <ul className={styles.grid}>
      {party.map((companion, i) => (
        <CompanionCard
          key={companion.id}
          companion={companion}
          preview={previews[companion.id]}
          first={i === 0}
        />
      ))}
    </ul>
  );
}

function Loading() {
  const places = Array.from({ length: MAX_COMPANION_SLOTS }, (_, i) => i);
  return (
    <div className={styles.grid} aria-busy="true">
      {places.map((place) => (
        <div key={place} className={styles.skeleton} />
      ))}
    </div>
  );
}

function Nobody({ failure }: { failure: unknown }) {
  const t = useT();
  return (
    <div className={styles.nobody} role="status">
      {failure ? userFacingError(failure) : t('Nobody lives here yet.')}
      {failure !== null && (
        <Button onClick={() => useDataStore.getState().loadCharacters()}>{t('Try again')}</Button>
      )}
    </div>
  );
}

/** Marks the profile as one whose user has been here. */
async function noteWelcome() {
  const config = await kez.getConfig();
  if (!config.has_been_welcomed) await changeConfig(() => ({ has_been_welcomed: true }));
}
