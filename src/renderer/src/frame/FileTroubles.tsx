import { useState } from 'react';
import { Banner } from '../components/Banner';
import { Button } from '../components/Button';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useFileTroubles } from '../stores/fileTroubles';

/** Says which settings and memories can't be read. */
export function FileTroubles({ onReset }: { onReset: () => void }) {
  const t = useT();
  const { settings, lostSettings, memories } = useFileTroubles();
  return (
    <>
      {settings && <SettingsTrouble file={settings} onReset={onReset} />}
      {lostSettings && (
        <Banner
          kind="warn"
          message={t(
            'Your settings were damaged. Kez restored what it could and kept the damaged file next to the new one: {file}',
            { file: lostSettings },
          )}
          onDismiss={() => useFileTroubles.setState({ lostSettings: undefined })}
        />
      )}
      {memories && (
        <Banner
          kind="error"
          message={t("A companion's memories can't be read: {file}", { file: memories })}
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
