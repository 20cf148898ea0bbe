import { Button } from '../../components/Button';
import { AvatarsIcon } from '../../components/icons';
import { Popover } from '../../components/Popover';
import { useT } from '../../i18n/lang';
import { useProfile } from '../profile';
import { AvatarPicture } from './AvatarPicture';
import styles from './AvatarsButton.module.css';
import { kindText } from './copy';
import { useLibrary } from './useLibrary';

const MAX_COLUMNS = 4;

/** Shows the other avatars of a companion, even before she is invited. */
export function AvatarsButton() {
  const t = useT();
  const { companion, trackAction } = useProfile();
  const { view } = useLibrary(companion.id);
  const avatars = view?.list?.avatars.filter(({ source }) => source !== 'card') ?? [];
  if (avatars.length === 0) return null;
  const columns = Math.min(avatars.length, MAX_COLUMNS);
  return (
    <Popover
      trigger={<Button kind="secondary" icon={<AvatarsIcon />} aria-label={t('Avatars')} />}
      side="top"
      align="end"
      width={104 * columns + 18}
      aria-label={t('Avatars')}
      onOpen={() => trackAction('view_avatars')}
    >
      <ul className={styles.tiles} style={{ gridTemplateColumns: `repeat(${columns}, 1fr)` }}>
        {avatars.map((avatar) => (
          <li key={avatar.id}>
            <AvatarPicture avatar={avatar} />
            <span data-tip={avatar.name}>{avatar.name ?? t(kindText(avatar))}</span>
          </li>
        ))}
      </ul>
    </Popover>
  );
}
