import { t, uiLocale, useT } from '../i18n/lang';
import { useBrowseStore } from '../world/browseStore';
import { creatorOf } from '../world/worldEntries';
import { isOwn } from './access';
import styles from './Facts.module.css';
import { useProfile } from './profile';

/** Who made the companion and when. With `met`, also the time played together. */
export function Facts({ met }: { met: boolean }) {
  const t = useT();
  const { companion, kind } = useProfile();
  const creator = useCreator();
  return (
    <div className={styles.facts}>
      {creator && <p>{t('by {name}', { name: creator })}</p>}
      <dl>
        <Fact term={isOwn(kind) ? t('Bonded') : t('Created')}>{formatDay(companion.created)}</Fact>
        {met && <Fact term={t('Played')}>{formatPlaytime(companion.playtime_ms)}</Fact>}
        {met && <Fact term={t('Last launch')}>{formatDay(companion.last_launched)}</Fact>}
      </dl>
    </div>
  );
}

const Fact = ({ term, children }: { term: string; children: string }) => (
  <div>
    <dt>{term}</dt>
    <dd>{children}</dd>
  </div>
);

/** Returns who made the companion; `null` if that is unknown, or if the user did. */
function useCreator(): string | null {
  const { companion, kind, info } = useProfile();
  const listed = useBrowseStore(({ entries }) => entries.find(({ id }) => id === companion.id));
  if (kind === 'builtin') return 'Kez';
  if (kind !== 'world') return null;
  return info?.creatorName ?? (listed ? creatorOf(listed) : null);
}

/**
 * Formats a day; "-" if there is none. A date without a time is the same day in every time zone.
 */
export function formatDay(day: string | null | undefined): string {
  const time = new Date(/^\d{4}-\d\d-\d\d$/.test(day ?? '') ? `${day}T00:00` : (day ?? ''));
  if (Number.isNaN(time.getTime())) return '-';
  return time.toLocaleDateString(uiLocale(), { year: 'numeric', month: 'short', day: 'numeric' });
}

export function formatPlaytime(ms: number): string {
  if (ms <= 0) return '-';
  const minutes = Math.floor(ms / 60_000);
  if (minutes < 1) return t('{n}s', { n: Math.floor(ms / 1000) });
  if (minutes < 60) return t('{n}m', { n: minutes });
  const [h, m] = [Math.floor(minutes / 60), minutes % 60];
  return m ? t('{h}h {m}m', { h, m }) : t('{n}h', { n: h });
}
