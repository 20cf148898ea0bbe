import type { LibraryAvatar } from '#shared/faces/avatarLibrary';
import { portraitSrc } from '../../components/portraitSrc';
import { useT } from '../../i18n/lang';
import styles from './AvatarPicture.module.css';
import { kindText } from './copy';

/** A small picture of an avatar. Animated avatars only show their kind. */
export function AvatarPicture({ avatar }: { avatar: LibraryAvatar }) {
  const t = useT();
  return avatar.kind === 'portrait' && avatar.url ? (
    <img
      className={styles.picture}
      src={portraitSrc(avatar.url) ?? undefined}
      alt=""
      draggable={false}
    />
  ) : (
    <span className={styles.picture}>{t(kindText(avatar))}</span>
  );
}
