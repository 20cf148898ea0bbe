import { PlusIcon } from '../../components/icons';
import { PixelPortrait } from '../../components/PixelPortrait';
import { Popover, PopoverButton } from '../../components/Popover';
import { useT } from '../../i18n/lang';
import { useHomeCompanions } from '../../stores/party';
import { addParticipant, useVoiceStore } from '../controller/voiceStore';
import styles from './AddToCall.module.css';

/** Adds more companions to the call. */
export function AddToCall() {
  const t = useT();
  const participants = useVoiceStore((state) => state.participants);
  const others = useHomeCompanions().filter(({ id }) => !participants.includes(id));
  if (participants.length === 0 || others.length === 0) return null;
  return (
    <Popover
      trigger={
        <button
          type="button"
          className={styles.add}
          aria-label={t('Add a companion to the call')}
          data-tip={t('Add a companion')}
        >
          <PlusIcon size={16} />
          {t('Add')}
        </button>
      }
      side="top"
      align="center"
      aria-label={t('Add a companion to the call')}
    >
      <h3 className={styles.title}>{t('Add to call')}</h3>
      {others.map(({ id, name, portrait_image }) => (
        <PopoverButton
          key={id}
          kind="quiet"
          fullWidth
          className={styles.companion}
          icon={
            <PixelPortrait
              seed={id + name}
              portraitImage={portrait_image}
              size={30}
              round
              aria-hidden
            />
          }
          onClick={() => addParticipant(id)}
        >
          {name}
        </PopoverButton>
      ))}
      <PopoverButton kind="soft" size="sm" fullWidth className={styles.done}>
        {t('Done')}
      </PopoverButton>
    </Popover>
  );
}
