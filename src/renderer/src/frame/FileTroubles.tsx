import { useState } from 'react';
import type { FileTroubles as Troubles } from '#shared/ipc/program';
import { Banner } from '../components/Banner';
import { Button } from '../components/Button';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import { profileStore } from '../link/profileStore';

const useFileTroubles = profileStore<Troubles>({ companions: [] });

let unfollow = () => {};

/** Asks anew for the profile that is open now, and hears of what is found later. */
export function followFileTroubles(): void {
  unfollow();
  unfollow = follow(kez.onFileTroubles, kez.getFileTroubles, (troubles) =>
    useFileTroubles.setState(troubles, true),
  );
}

/** Names the files that keep the user from something of theirs. */
export function FileTroubles({ onReset }: { onReset: () => void }) {
  const t = useT();
  const { settings, lostSettings, companions } = useFileTroubles();
  const missing = { n: companions.length, files: companions.join(', ') };
  return (
    <>
      {settings && <SettingsTrouble file={settings} onReset={onReset} />}
      {lostSettings && (
        <Banner
          kind="warn"
          message={t(
            'Your settings were damaged. What could be saved is back, and the damaged file lies beside the new one: {file}',
            { file: lostSettings },
          )}
          onDismiss={() => useFileTroubles.setState({ lostSettings: undefined })}
        />
      )}
      {missing.n > 0 && (
        <Banner
          kind="error"
          message={t(
            "{n, plural, one {A companion is missing, because this file can't be read: {files}} other {# companions are missing, because these files can't be read: {files}}}",
            missing,
          )}
        />
      )}
    </>
  );
}

function SettingsTrouble({ file, onReset }: { file: string; onReset: () => void }) {
  const t = useT();
  const [failure, setFailure] = useState<string>();
  const reset = () =>
    kez
      .resetConfig()
      .then(onReset, (error) =>
        setFailure(userFacingError(error, t("Couldn't reset your settings."))),
      );
  return (
    <Banner
      kind="error"
      message={
        failure ?? t("Your settings can't be read, so changes won't be saved: {file}", { file })
      }
      action={
        <Button
          kind="secondary"
          size="sm"
          title={t('Keeps your name and puts the old file aside.')}
          onClick={reset}
        >
          {t('Reset settings')}
        </Button>
      }
    />
  );
}
