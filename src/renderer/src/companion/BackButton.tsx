/*
 * Renders a small, quiet button with a left arrow, which gets its link to the target view from the
 * props of wayTo; these are spread last, so they replace earlier props of the same name.
 */
import { Button } from '../components/Button';
import { ArrowIcon } from '../components/icons';
import { KEYS } from '../components/keys';
import { useT } from '../i18n/lang';
import type { View } from '../stores/places';
import { wayTo } from '../stores/uiStore';
import styles from './BackButton.module.css';

/** Returns to the screen that opened this one. */
export function BackButton({ to }: { to: View }) {
  const t = useT();
  return (
    <Button
      kind="quiet"
      size="sm"
      className={styles.back}
      icon={<ArrowIcon size={13} dir="left" />}
      aria-keyshortcuts={KEYS.back}
      {...wayTo(to)}
    >
      {t('Back')}
    </Button>
  );
}
