import { MAX_COMPANION_SLOTS } from '#shared/homeSlots';
import { Failure } from '../errors/Failure';
import { useT } from '../i18n/lang';
import { loadCharacters, useDataStore } from '../stores/dataStore';
import { CompanionCard } from './CompanionCard';
import styles from './HomeGrid.module.css';
import type { PartyMember } from './useParty';

/** The companions that live with the user. */
export function HomeGrid({ party }: { party: PartyMember[] }) {
  const t = useT();
  const loading = useDataStore((state) => state.loading);
  const failure = useDataStore((state) => state.failure);
  if (party.length > 0) {
    return (
      <ul className={styles.grid}>
        {party.map((member, i) => (
          <CompanionCard key={member.companion.id} {...member} first={i === 0} />
        ))}
      </ul>
    );
  }
  if (loading) return <Loading />;
  if (!failure) return <p className={styles.nobody}>{t('Nobody lives here yet.')}</p>;
  const fallback = t("Your companions couldn't be loaded.");
  return <Failure error={failure} fallback={fallback} onRetry={loadCharacters} />;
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
