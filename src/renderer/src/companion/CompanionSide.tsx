import { useState } from 'react';
import { Button } from '../components/Button';
import { CompanionPane } from '../components/CompanionPane';
import { FullscreenIcon } from '../components/icons';
import { PixelPortrait } from '../components/PixelPortrait';
import { portraitSrc } from '../components/portraitSrc';
import { portraitWords } from '../components/portraitWords';
import { PlayButton } from '../games/PlayButton';
import { useT } from '../i18n/lang';
import { wayTo } from '../stores/uiStore';
import { isOwn } from './access';
import { AvatarsButton } from './avatars/AvatarsButton';
import styles from './CompanionSide.module.css';
import { FullArt } from './dialogs/FullArt';
import { Facts } from './Facts';
import { InviteButton } from './InviteButton';
import { useProfile } from './profile';

/** A companion's picture, some facts, and the buttons to chat, play or invite. */
export function CompanionSide({ inLibrary }: { inLibrary: boolean }) {
  const t = useT();
  const { companion, kind, trackButton } = useProfile();
  const { id, name, portrait_image } = companion;
  const [artOpen, setArtOpen] = useState(false);
  const chat = wayTo({ kind: 'chat', characterId: id });
  return (
    <CompanionPane
      companion={companion}
      className={styles.side}
      aria-label={t('{name} details', { name })}
    >
      <div className={styles.portrait}>
        <PixelPortrait
          seed={id + name}
          portraitImage={portrait_image}
          className={styles.picture}
          aria-label={portraitWords(companion)}
        />
        <div className={styles.corner}>
          {!isOwn(kind) && <AvatarsButton />}
          {portraitSrc(portrait_image) && (
            <Button
              kind="secondary"
              icon={<FullscreenIcon />}
              aria-label={t('View full art')}
              onClick={() => setArtOpen(true)}
            />
          )}
        </div>
      </div>
      <Facts met={inLibrary} />
      <div className={styles.buttons}>
        {inLibrary ? (
          <Button
            fullWidth
            size="lg"
            data-tutorial="chat-cta"
            {...chat}
            onClick={() => {
              trackButton('chat');
              chat.onClick();
            }}
          >
            {t('Chat')}
          </Button>
        ) : (
          <InviteButton />
        )}
        {inLibrary && (
          <PlayButton
            characterId={id}
            kind="secondary"
            fullWidth
            size="lg"
            onClick={() => trackButton('play')}
          >
            {t('Play')}
          </PlayButton>
        )}
      </div>
      {artOpen && <FullArt companion={companion} onClose={() => setArtOpen(false)} />}
    </CompanionPane>
  );
}
