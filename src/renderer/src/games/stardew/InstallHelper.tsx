import { Button } from '../../components/Button';
import { PercentBar } from '../../components/PercentBar';
import { StatusLine } from '../../components/StatusLine';
import { ERROR_COPY } from '../../errors/errorCopy';
import { useT } from '../../i18n/lang';
import { failureCopy, install, lookForInstall, progressLine, useInstall } from './install';
import styles from './Setup.module.css';

/** A button that installs Kez's mod into the game, with its progress. */
export function InstallHelper() {
  const t = useT();
  const { state, progress, failure } = useInstall();
  const failed = failure ? failureCopy(failure) : null;
  return (
    <>
      <div className={styles.actions}>
        <Button disabled={!state?.gamePath} aria-disabled={progress !== null} onClick={install}>
          {progress
            ? t('Setting up...')
            : state?.smapiTooOld
              ? t("Update SMAPI + Kez's helper")
              : state?.smapiInstalled
                ? t("Add Kez's helper")
                : t("Install SMAPI + Kez's helper")}
        </Button>
        <Button kind="quiet" aria-disabled={progress !== null} onClick={lookForInstall}>
          {t('Check again')}
        </Button>
      </div>
      {progress && <SetupProgress />}
      {!progress && failed && (
        <>
          <StatusLine state="failed">{t(failed.copy)}</StatusLine>
          {failed.detail && <code className={styles.detail}>{failed.detail}</code>}
        </>
      )}
      {!progress && !failed && state?.smapiRemoved && (
        <StatusLine state="failed">{t(ERROR_COPY.SMAPI_ANTIVIRUS_SUSPECTED)}</StatusLine>
      )}
    </>
  );
}

function SetupProgress() {
  const t = useT();
  const progress = useInstall((store) => store.progress);
  if (!progress) return null;
  const { line, pct } = progressLine(progress);
  return (
    <>
      <StatusLine state="working">{t(line, { pct: pct ?? 0 })}</StatusLine>
      {pct !== null && (
        <PercentBar
          value={pct}
          size="md"
          hideLabel
          label={t('Setup progress, {pct} percent', { pct })}
        />
      )}
    </>
  );
}
