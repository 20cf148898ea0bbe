import { type AvatarList, type LibraryAvatar, publicAvatars } from '#shared/faces/avatarLibrary';
import { Button } from '../../components/Button';
import { Chip } from '../../components/Chip';
import {
  FavouriteIcon,
  FavouriteSetIcon,
  LockIcon,
  LockOpenIcon,
  TrashIcon,
} from '../../components/icons';
import { useSecondPress } from '../../components/useSecondPress';
import { useT } from '../../i18n/lang';
import { AvatarPicture } from './AvatarPicture';
import styles from './AvatarTile.module.css';
import { kindText, LAST_PUBLIC } from './copy';

interface AvatarTileProps {
  avatar: LibraryAvatar;
  list: AvatarList;
  busy: boolean;
  onRemove: () => void;
  onFlag: (flags: { is_public?: boolean; is_default?: boolean }) => void;
}

/** An avatar that the user has given a companion. */
export function AvatarTile({ avatar, list, busy, onRemove, onFlag }: AvatarTileProps) {
  const t = useT();
  const { id, is_public, moderation, source } = avatar;
  const { asks, ...press } = useSecondPress(onRemove);
  const isDefault = id === list.default_id;
  const name = avatar.name ?? t(kindText(avatar));
  const isFlagged = moderation === 'flagged';
  const isLastPublic =
    list.character_public && is_public && !isFlagged && publicAvatars(list).length <= 1;
  const others = list.avatars.filter((each) => each.id !== id);
  const isKept = isLastPublic && others.some((each) => each.moderation !== 'flagged');
  const lastPublic = t(LAST_PUBLIC);

  const badge = () => {
    if (moderation === 'pending' || moderation === 'needs_review') return t('In review');
    if (isFlagged) return t('Hidden');
    return source === 'card' ? t('Card image') : null;
  };
  const visibility = is_public
    ? t('Public. Click to make private.')
    : t('Private. Click to make public.');
  const buttonProps = { kind: 'quiet', size: 'sm', 'aria-disabled': busy } as const;

  return (
    <li className={styles.tile} data-default={isDefault ? '' : undefined}>
      <div className={styles.picture}>
        <AvatarPicture avatar={avatar} />
        {isDefault && (
          <span className={styles.default}>
            <Chip>{t('Default')}</Chip>
          </span>
        )}
        {badge() && (
          <span className={styles.badge} data-warning={isFlagged ? '' : undefined}>
            {badge()}
          </span>
        )}
      </div>
      <div className={styles.name} data-tip={name}>
        {name}
      </div>
      <div className={styles.tools}>
        <Button
          {...buttonProps}
          icon={isDefault ? <FavouriteSetIcon /> : <FavouriteIcon />}
          aria-label={isDefault ? t('Default avatar') : t('Make default')}
          aria-pressed={isDefault}
          onClick={() => !isDefault && onFlag({ is_default: true })}
        />
        <Button
          {...buttonProps}
          icon={is_public ? <LockOpenIcon /> : <LockIcon />}
          aria-label={isLastPublic ? lastPublic : visibility}
          aria-pressed={is_public}
          aria-disabled={busy || isLastPublic}
          onClick={() => onFlag({ is_public: !is_public })}
        />
        {source !== 'card' && (
          <Button
            {...buttonProps}
            kind={asks ? 'dangerSoft' : 'quiet'}
            icon={<TrashIcon size={16} />}
            aria-label={
              isKept ? lastPublic : asks ? t('Click again to delete') : t('Delete avatar')
            }
            aria-disabled={busy || isKept}
            {...press}
          />
        )}
      </div>
    </li>
  );
}
