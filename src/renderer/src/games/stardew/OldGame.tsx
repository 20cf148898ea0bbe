import { STARDEW_MIN_GAME_VERSION, type StardewInstallState } from '#shared/stardew/install';
import { Button } from '../../components/Button';
import { StatusLine } from '../../components/StatusLine';
import { useT } from '../../i18n/lang';
import { lookForInstall } from './install';
import styles from './Setup.module.css';

/** Returns what to do if the game is too old for the mod. */
export function useTooOldText(): string {
  return useT()(
    'This Stardew Valley is too old for Kez. Update the game to {min} or newer, then check again.',
    { min: STARDEW_MIN_GAME_VERSION },
  );
}

/** Shows that the game is too old for the mod, with its folder and version. */
export function OldGame({ gamePath, gameVersion }: StardewInstallState) {
  const t = useT();
  return (
    <>
      <StatusLine state="failed">{useTooOldText()}</StatusLine>
      <code className={styles.detail}>
        {gamePath}
        {gameVersion && ` (${gameVersion})`}
      </code>
      <Button onClick={lookForInstall}>{t('Check again')}</Button>
    </>
  );
}
