import type { ComponentProps } from 'react';
import styles from './TextButton.module.css';

/** A button that looks like a link, alone or within a sentence. */
export const TextButton = ({ className = '', ...rest }: ComponentProps<'button'>) => (
  <button {...rest} type="button" className={`${styles.text} ${className}`} />
);
