import { useSyncExternalStore } from 'react';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import { nameList } from '../i18n/sentences';
import { useDataStore } from '../stores/dataStore';
import { useUiStore } from '../stores/uiStore';
import styles from './CharactersScreen.module.css';
import { HomeGrid } from './HomeGrid';
import { NextStepCard } from './NextStepCard';
import { type PartyMember, useParty } from './useParty';

/** The home screen with the user's companions. */
export function CharactersScreen() {
  const party = useParty();
  return (
    <div className={styles.screen}>
      <header className={styles.header}>
        <h1>{useGreeting()}</h1>
        <p>{useWhoIsAround(party) || <SignInForCompanions />}</p>
      </header>
      <NextStepCard party={party} />
      <HomeGrid party={party} />
    </div>
  );
}

/** Companions that moved into an account stay there when the user signs out. */
function SignInForCompanions() {
  const t = useT();
  const isShown = useDataStore(
    ({ scope, loading, failure }) => scope === 'local' && !loading && !failure,
  );
  const signIn = () => useUiStore.getState().openModal({ kind: 'sign-in' });
  return (
    isShown && (
      <TextButton onClick={signIn}>
        {t('Sign in to see the companions in your account.')}
      </TextButton>
    )
  );
}

function useGreeting(): string {
  const t = useT();
  const name = useDataStore((state) => state.userName);
  const hour = useSyncExternalStore(onFocus, () => new Date().getHours());
  if (hour >= 5 && hour < 12) return name ? t('Good morning, {name}', { name }) : t('Good morning');
  if (hour >= 12 && hour < 18) {
    return name ? t('Good afternoon, {name}', { name }) : t('Good afternoon');
  }
  return name ? t('Good evening, {name}', { name }) : t('Good evening');
}

/** The window may have stayed open overnight. */
function onFocus(update: () => void): () => void {
  addEventListener('focus', update);
  return () => removeEventListener('focus', update);
}

function useWhoIsAround(party: PartyMember[]): string {
  const t = useT();
  const [latest] = party;
  if (!latest) return '';
  const away = ['idle', 'new'];
  const around = party.filter(({ presence }) => !away.includes(presence.category));
  if (around.length === 0) {
    const { name } = latest.companion;
    return latest.presence.category === 'new'
      ? t('Say hi to {name}.', { name })
      : t('Pick up where you left off with {name}.', { name });
  }
  const names = around.map(({ companion }) => companion.name);
  return t('{n, plural, one {{names} is around.} other {{names} are around.}}', {
    n: around.length,
    names: nameList(names),
  });
}
