import { useEffect, useRef } from 'react';
import { Button } from '../components/Button';
import { openAtLoginFailNote } from '../errors/openAtLoginFailNote';
import { useT } from '../i18n/lang';
import { useCompanion } from '../stores/companions';
import { useEditorStore } from './editorStore';
import { answerLogin, endLogin } from './guidedSetup';
import styles from './SetupCard.module.css';

/** Asks whether to open the program at login, so that the companion is back on the desktop. */
export function LoginCard() {
  const t = useT();
  const login = useEditorStore((editor) => editor.login);
  const id = useEditorStore(({ characterId }) => characterId);
  const name = useCompanion(id)?.name;
  const heading = useRef<HTMLHeadingElement>(null);
  // The focused button has disappeared with the last step.
  useEffect(() => heading.current?.focus(), []);
  if (!login) return null;
  const { busy, note } = login;
  return (
    <section className={styles.card} aria-label={t('Open on login')}>
      <h2 ref={heading} tabIndex={-1}>
        {t('Open on login')}
      </h2>
      {name && <p className={styles.hint}>{t('{name} comes back after a restart.', { name })}</p>}
      {note && (
        <p className={styles.note} role="status">
          {note === 'approval'
            ? t('Allow Kez in System Settings, under General > Login Items.')
            : t(openAtLoginFailNote())}
        </p>
      )}
      <footer>
        {note === 'approval' ? (
          <Button onClick={endLogin}>{t('Done')}</Button>
        ) : (
          <>
            <Button kind="quiet" disabled={busy} onClick={() => void answerLogin(false)}>
              {t('Not now')}
            </Button>
            <Button disabled={busy} onClick={() => void answerLogin(true)}>
              {t('Turn on')}
            </Button>
          </>
        )}
      </footer>
    </section>
  );
}
