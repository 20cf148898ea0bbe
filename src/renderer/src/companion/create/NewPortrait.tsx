import { CompanionPane } from '../../components/CompanionPane';
import { GatherPixels } from '../../components/GatherPixels';
import { PixelPortrait } from '../../components/PixelPortrait';
import { useT } from '../../i18n/lang';
import { useCompanion } from '../../stores/companions';
import styles from './AddCharacterScreen.module.css';
import type { Creation } from './useCreation';

/** An empty portrait that becomes clearer while the companion is created. */
export function NewPortrait({ creation }: { creation: Creation }) {
  const t = useT();
  const { id, isStored, progress } = creation;
  const name = creation.answers.name.trim();
  const picture = useCompanion(id)?.portrait_image ?? null;
  const blocks = () => {
    if (isStored) return undefined;
    return (progress?.percent ?? 0) < 33 ? 3 : 6;
  };
  return (
    <CompanionPane
      companion={id ? { id, name, portrait_image: picture } : undefined}
      className={styles.face}
      aria-label={t('Your companion')}
    >
      {id ? (
        <PixelPortrait
          aria-hidden
          seed={id + name}
          portraitImage={picture}
          blocks={blocks()}
          className={styles.picture}
        />
      ) : (
        <div className={styles.picture}>
          <GatherPixels cycle="a" large />
        </div>
      )}
      <h2>{name}</h2>
    </CompanionPane>
  );
}
