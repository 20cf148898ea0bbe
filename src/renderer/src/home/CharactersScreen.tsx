import { uiLocale, useT } from '../i18n/lang';
import { useDataStore } from '../stores/dataStore';
import styles from './CharactersScreen.module.css';
import { HomeGrid } from './HomeGrid';
import { useMinuteTick } from './minuteTick';
import { presenceOf } from './Presence';
import { useHomeCompanions } from './party';

/** Where the user finds their companions. */
export function CharactersScreen() {
  return (
    <div className={styles.screen}>
      <header className={styles.header}>
        <h1>{useGreeting()}</h1>
        <p>{useWhoIsAround()}</p>
      </header>
      <HomeGrid />
    </div>
  );
}

function useGreeting(): string {
  const t = useT();
  const name = useDataStore((state) => state.userName);
  useMinuteTick();
  const hour = new Date().getHours();
  if (hour >= 5 && hour < 12) return name ? t('Good morning, {name}', { name }) : t('Good morning');
  if (hour >= 12 && hour < 18) {
    return name ? t('Good afternoon, {name}', { name }) : t('Good afternoon');
  }
  return name ? t('Good evening, {name}', { name }) : t('Good evening');
}

function useWhoIsAround(): string {
  const t = useT();
  const party = useHomeCompanions();
  const summons = useDataStore((state) => state.summons);
  const [first] = party;
  if (!first) return '';
  const around = party.filter(({ id }, i) => {
    const { category } = presenceOf(party[i] ?? first, summons[id]);
    return category !== 'idle' && category !== 'new';
  });
  if (around.length === 0) return t('Say hi to {name}.', { name: first.name });
  const names = new Intl.ListFormat(uiLocale()).format(around.map(({ name }) => name));
  return t('{n, plural, one {{names} is around.} other {{names} are around.}}', {
    n: around.length,
    names,
  });
}
