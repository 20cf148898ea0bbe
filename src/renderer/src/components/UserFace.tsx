import { UserIcon } from './icons';
import { portraitSrc } from './portraitSrc';
import styles from './UserFace.module.css';

interface UserFaceProps {
  picture: string | null;
  size: number;
  className?: string;
}

/** The user's own picture, or an icon if there is none. */
export function UserFace({ picture, size, className = '' }: UserFaceProps) {
  const src = portraitSrc(picture);
  return (
    <span className={`${styles.face} ${className}`} style={{ width: size, height: size }}>
      {src ? <img src={src} alt="" /> : <UserIcon size={size * 0.45} />}
    </span>
  );
}
