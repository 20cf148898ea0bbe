import { type CSSProperties, useEffect, useState } from 'react';
import type { Character } from '#shared/character';
import { Button } from '../components/Button';
import { useColorOf } from '../components/CompanionPane';
import { PixelPortrait } from '../components/PixelPortrait';
import { portraitWords } from '../components/portraitWords';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { refreshCharacter } from '../stores/dataStore';
import { useUiStore } from '../stores/uiStore';
import styles from './UniqueRevealScreen.module.css';

const INTRO_LIMIT = 240;

/** Returns the first two sentences of a description. */
export function firstSentences(text: string): string {
  const intro = text
    .split(/(?<=[.!?]\s|[。！？])/)
    .slice(0, 2)
    .join('')
    .trim();
  return intro.length > INTRO_LIMIT ? `${intro.slice(0, INTRO_LIMIT).trimEnd()}…` : intro;
}

const { navigate } = useUiStore.getState();

/** The screen that introduces a newly created companion. */
export default function UniqueRevealScreen({ characterId }: { characterId: string }) {
  const t = useT();
  const [companion, setCompanion] = useState<Character | null>();
  const color = useColorOf(companion ?? undefined);
  useEffect(() => {
    kez.getCharacter(characterId).then(setCompanion, () => setCompanion(null));
  }, [characterId]);

  if (companion === undefined) return <div className={styles.screen} />;
  if (!companion) {
    return (
      <div className={styles.screen}>
        <section className={styles.words}>
          <h1>{t('Your companion is ready')}</h1>
          <p>{t('They’re waiting in your party.')}</p>
          <Button kind="accent" size="lg" onClick={() => navigate({ kind: 'home' })}>
            {t('Go home')}
          </Button>
        </section>
      </div>
    );
  }
  const { id, name, public_id, description, persona, portrait_image } = companion;
  const intro = firstSentences(description || persona.source);
  return (
    <div
      className={styles.screen}
      data-tinted={color ? '' : undefined}
      style={{ '--hers': color } as CSSProperties}
    >
      <section className={styles.words}>
        <h1>
          {name}
          {public_id && <small>#{public_id}</small>}
        </h1>
        {intro && <p>{intro}</p>}
        <div className={styles.buttons}>
          <Button
            kind="accent"
            size="lg"
            data-tutorial="say-hello"
            onClick={() => {
              void refreshCharacter(id);
              navigate({ kind: 'chat', characterId: id });
            }}
          >
            {t('Say hello')}
          </Button>
          <Button kind="quiet" size="lg" onClick={() => navigate({ kind: 'home' })}>
            {t('Later')}
          </Button>
        </div>
      </section>
      <PixelPortrait
        seed={id + name}
        portraitImage={portrait_image}
        size={520}
        className={styles.picture}
        aria-label={portraitWords(companion)}
      />
    </div>
  );
}
