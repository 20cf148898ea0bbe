import { useId } from 'react';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { kindLineOf } from '../chat/kindLine';
import { Presence } from '../chat/Presence';
import { Button } from '../components/Button';
import { PixelPortrait } from '../components/PixelPortrait';
import { useDoing } from '../games/dashboard/doing';
import { PlayButton } from '../games/PlayButton';
import { useT } from '../i18n/lang';
import { wayTo } from '../stores/uiStore';
import styles from './CompanionCard.module.css';
import { LastLine } from './LastLine';
import type { PartyMember } from './useParty';

/** A companion on the home screen: her portrait, her status and the last message. */
export function CompanionCard({
  companion,
  preview,
  presence,
  first,
}: PartyMember & {
  /** The first card has the primary button. */
  first: boolean;
}) {
  const t = useT();
  const { id, name, kind, portrait_image } = companion;
  const isNew = presence.category === 'new';
  const doing = useDoing(id);
  const openId = useId();
  const chat = wayTo({ kind: 'chat', characterId: id });

  return (
    <li className={styles.place}>
      <article
        className={styles.card}
        data-tutorial={id === DEFAULT_CHARACTER_UUIDS.juk ? 'juk-card' : undefined}
      >
        {/* Keyboard users have the button below, which does the same. */}
        <button
          type="button"
          id={openId}
          tabIndex={-1}
          className={styles.open}
          aria-label={t('Open {name}', { name })}
          {...chat}
        />
        <PixelPortrait
          seed={id + name}
          portraitImage={portrait_image}
          className={styles.portrait}
          aria-hidden
        />
        <div className={styles.words}>
          <header className={styles.who}>
            <h2 className={styles.name}>
              <label htmlFor={openId} data-tip={name} data-tip-at="start">
                {name}
              </label>
            </h2>
            <Presence {...presence} />
          </header>
          <p className={styles.line}>
            {doing ?? (
              <LastLine characterId={id} name={name} preview={preview}>
                {isNew && kind === 'unique'
                  ? t('Matched with you recently.')
                  : kindLineOf(companion, t)}
              </LastLine>
            )}
          </p>
          <div className={styles.actions}>
            <Button
              kind={first ? 'primary' : 'secondary'}
              aria-label={
                isNew ? t('Say hello to {name}', { name }) : t('Message {name}', { name })
              }
              {...chat}
            >
              {isNew ? t('Say hello') : t('Message')}
            </Button>
            <PlayButton
              characterId={id}
              kind="secondary"
              aria-label={t('Play with {name}', { name })}
            >
              {t('Play')}
            </PlayButton>
          </div>
        </div>
      </article>
    </li>
  );
}
