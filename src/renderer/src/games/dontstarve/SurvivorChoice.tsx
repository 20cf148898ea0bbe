/*
 * Shows which survivor a companion will play and lets the user override or hand back that choice.
 * `useSurvivor` supplies the pick, tells whether a choice is still open, and takes changes through
 * `choose`. Without a pick there is only a line of text; with one, the wording and the extra
 * button depend on who made it.
 */
import { DST_SURVIVORS, dstSurvivor } from '#shared/dontstarve/survivors';
import { Button } from '../../components/Button';
import { Select } from '../../components/Select';
import { StatusLine } from '../../components/StatusLine';
import { useT } from '../../i18n/lang';
import { useCompanion, useGameStatus } from '../../stores/companions';
import styles from './Launch.module.css';
import { useSurvivor } from './survivors';

const OPTIONS = DST_SURVIVORS.map(({ prefab, name }) => ({ value: prefab, label: name }));

/** The character that a companion has chosen to play, and why. The user may choose another. */
export function SurvivorChoice({ characterId }: { characterId: string }) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Your companion');
  const isComing = useGameStatus(characterId)?.kind === 'connecting';
  const { pick, isOpen, choose } = useSurvivor(characterId);
  // An open choice without a pick means that she is still choosing. If nothing is open either, no
  // choice has been made.
  if (!pick) {
    return (
      <section className={styles.survivor} aria-label={t('Survivor')}>
        {isOpen ? (
          <StatusLine state="working">{t('{name} is choosing a survivor...', { name })}</StatusLine>
        ) : (
          <p>{t('Survivor not chosen yet.')}</p>
        )}
      </section>
    );
  }
  // The sentence, the selected option and the perks all read this one record, so they can't
  // disagree.
  const survivor = dstSurvivor(pick.prefab);
  // Only a pick by the user gets the button that calls `choose(null)`, which gives the choice back
  // to the companion.
  const isUsers = pick.source === 'user';
  // The choice is locked while another one is in progress and while she is connecting.
  const disabled = isOpen || isComing;
  return (
    <section className={styles.survivor} aria-label={t('Survivor')}>
      <div className={styles.choice}>
        <p className={styles.who}>
          {isUsers
            ? t('{name} will play as {survivor}.', { name, survivor: survivor.name })
            : t('{name} wants to play as {survivor}.', { name, survivor: survivor.name })}
        </p>
        <div>
          <span aria-hidden="true">{t('Change')}</span>
          <Select
            aria-label={t('Survivor')}
            value={survivor.prefab}
            options={OPTIONS}
            disabled={disabled}
            onChange={choose}
          />
          {isUsers && (
            <Button kind="quiet" size="sm" disabled={disabled} onClick={() => choose(null)}>
              {t('Let {name} choose', { name })}
            </Button>
          )}
        </div>
      </div>
      {pick.reason && <p>{pick.reason}</p>}
      <p>{t(survivor.perks)}</p>
    </section>
  );
}
