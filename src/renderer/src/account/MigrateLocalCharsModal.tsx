import { useEffect, useState } from 'react';
import { Button } from '../components/Button';
import { Checkbox } from '../components/Checkbox';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { StatusLine } from '../components/StatusLine';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import styles from './MigrateLocalCharsModal.module.css';

type Listing = Awaited<ReturnType<typeof kez.migrationListLocal>>;
type Results = Awaited<ReturnType<typeof kez.migrationUpload>>['results'];

const UNKNOWN: Listing = { characters: [], cloudListOk: false };

/** Offers to upload companions that are stored only on this computer. */
export default function MigrateLocalCharsModal({ onClose }: { onClose: () => void }) {
  const t = useT();
  const [listing, setListing] = useState<Listing | null>(null);
  const [chosen, setChosen] = useState<readonly string[]>([]);
  const [uploading, setUploading] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const [results, setResults] = useState<Results | null>(null);

  useEffect(() => {
    kez.migrationListLocal().then(
      (found) => {
        setListing(found);
        const offered = found.characters.filter(({ isDeletedElsewhere }) => !isDeletedElsewhere);
        setChosen(offered.map(({ id }) => id));
      },
      () => setListing(UNKNOWN),
    );
  }, []);

  const leave = () => {
    kez.migrationShown('set').catch(() => {});
    onClose();
  };

  async function upload(): Promise<void> {
    setUploading(true);
    setError(null);
    try {
      setResults((await kez.migrationUpload([...chosen])).results);
    } catch (failure) {
      setError(userFacingError(failure, t("Couldn't upload them. Try again.")));
    }
    setUploading(false);
  }

  const nameOf = (id: string) =>
    listing?.characters.find((companion) => companion.id === id)?.name ?? id;

  return (
    <ModalShell width={460} title={t('Upload local companions?')} escClose={false}>
      <div className={styles.words}>
        <p>
          {t(
            'These companions are saved on this machine only. Upload any to your cloud party to use them on other devices.',
          )}
        </p>
        <p>{t('Memory currently cannot be transferred to other devices.')}</p>
        {listing && !results && !listing.cloudListOk && (
          <p role="status">
            {t(
              "Couldn't fetch your cloud party, so we can't tell which of these are already synced. Uploading is safe (duplicates are ignored), but some rows may already be in your cloud party.",
            )}
          </p>
        )}
      </div>
      {!listing && <StatusLine state="working">{t('Loading…')}</StatusLine>}
      {listing && !results && (
        <div className={styles.companions}>
          {listing.characters.length === 0 && <p>{t('No local-only companions.')}</p>}
          {listing.characters.map(({ id, name }) => (
            <Checkbox
              key={id}
              disabled={uploading}
              checked={chosen.includes(id)}
              onChange={(on) =>
                setChosen(on ? [...chosen, id] : chosen.filter((other) => other !== id))
              }
            >
              {name}
            </Checkbox>
          ))}
        </div>
      )}
      {results && (
        <ul className={styles.companions} aria-live="polite">
          {results.map(({ id, ok, message }) => (
            <li key={id}>
              {ok ? '✓' : '✗'} {nameOf(id)}
              {!ok && message && `: ${userFacingError(message)}`}
            </li>
          ))}
        </ul>
      )}
      {error && (
        <p className={styles.error} role="alert">
          {error}
        </p>
      )}
      <ModalFooter>
        {results ? (
          <Button kind="accent" onClick={leave}>
            {t('Done')}
          </Button>
        ) : (
          <>
            <Button kind="quiet" disabled={uploading} onClick={leave}>
              {t('Maybe later')}
            </Button>
            <Button kind="accent" disabled={chosen.length === 0} busy={uploading} onClick={upload}>
              {uploading ? t('Uploading…') : t('Upload selected')}
            </Button>
          </>
        )}
      </ModalFooter>
    </ModalShell>
  );
}
