/*
 * Lists the installs being set up, each with either its final status or its current stage. Two
 * sources feed a row: the latest progress event for the install and its entry in `results`.
 * `endOf` combines them and wins if it finds an end; otherwise `stageOf` words the event. The
 * failure page shows the same list and also uses `adviceOn` to explain an error, which prefers a
 * readable message to the general text for the error code.
 */
import type { McInstall } from '#shared/minecraft/installs';
import type { WizardInstallResult, WizardProgressEvent } from '#shared/minecraft/wizard';
import { PercentBar } from '../../../components/PercentBar';
import { errorCopyText, hasErrorCopy } from '../../../errors/errorCopy';
import { userFacingDetail } from '../../../errors/userFacingError';
import { type Translate, useT } from '../../../i18n/lang';
import { withLabel } from '../../../i18n/sentences';
import { InstallName, Pill, type Standing } from './InstallRow';
import styles from './Wizard.module.css';
import { useWizard } from './wizardStore';

/** The progress of each install's setup. */
export function InstallProgress({ installs }: { installs: readonly McInstall[] }) {
  const t = useT();
  const { progress, results } = useWizard();
  return (
    <ul className={styles.installs}>
      {installs.map((install) => {
        const { id, label } = install;
        const result = results.find(({ installId }) => installId === id);
        // A result may be absent while the setup runs, so `endOf` accepts undefined for both
        // sources.
        const end = endOf(progress[id], result, t, installs.length > 1);
        // Computed for ended installs too, but then not shown.
        const stage = stageOf(progress[id], t);
        return (
          <li key={id} className={styles.install}>
            <InstallName install={install} />
            {end ? (
              <Pill {...end} />
            ) : (
              <div className={styles.stage}>
                {stage.text}
                {stage.pct !== null && (
                  <PercentBar
                    size="md"
                    hideLabel
                    value={stage.pct}
                    label={withLabel(label, stage.text)}
                  />
                )}
              </div>
            )}
          </li>
        );
      })}
    </ul>
  );
}

/** Returns how an install's setup has ended; `null` while it runs. */
function endOf(
  event: WizardProgressEvent | undefined,
  result: WizardInstallResult | undefined,
  t: Translate,
  /**
   * Whether the page shows several installs. For a single one, the page itself gives the reason.
   */
  isOneOfMany: boolean,
): Standing | null {
  // Comes first, so a cancelled install is not reported as failed, whatever its result says.
  if (event?.stage === 'cancelled') return { state: 'off', label: t('Cancelled') };
  // The event goes before the result, and either can supply the `error` and `message` for
  // `adviceOn`. A missing result is not a failure, hence the comparison with `false`.
  const failure = event?.stage === 'failed' ? event : result?.ok === false ? result : null;
  if (failure) {
    return {
      state: 'stopped',
      label: t('Setup failed'),
      detail: isOneOfMany ? adviceOn(failure, t) : null,
    };
  }
  // Either source is enough: if the last event is still `mod-placing` but the result is ok, the
  // row shows "Setup complete".
  const isDone = event?.stage === 'done' || result?.ok;
  return isDone ? { state: 'good', label: t('Setup complete') } : null;
}

/** Returns advice for an error; `null` if its cause is unknown. */
export const adviceOn = (
  { error, message }: { error?: string; message?: string },
  t: Translate,
): string | null =>
  userFacingDetail(message) ?? (error && hasErrorCopy(error) ? errorCopyText(error, t) : null);

/**
 * Turns an event into a line of text and, for downloads only, a percentage.
 */
function stageOf(
  event: WizardProgressEvent | undefined,
  t: Translate,
): { text: string; pct: number | null } {
  // For stages without a measurable share: a `pct` of `null` leaves out the bar.
  const working = (text: string) => ({ text, pct: null });
  switch (event?.stage) {
    case 'fabric-downloading': {
      const { pct } = event;
      return { text: t('Downloading Fabric Loader… {pct}%', { pct }), pct };
    }
    case 'fabric-installing':
      return working(t('Installing Fabric Loader…'));
    case 'settings-copying':
      return working(t('Copying your settings and resource packs…'));
    case 'mods-linking': {
      const { linked, excluded, totalEstimate } = event;
      // Until there is an estimate, no counts are shown. An estimate of 0 still counts as one.
      // With 12 linked, 3 excluded and an estimate of 40, the text reads "linked 12 of 40 so far,
      // 3 excluded".
      if (totalEstimate === null) return working(t('Scanning your mods…'));
      const counts = { linked, excluded, total: totalEstimate };
      return working(
        t('Scanning your mods (linked {linked} of {total} so far, {excluded} excluded).', counts),
      );
    }
    case 'mod-downloading': {
      const { pct } = event;
      return { text: t('Downloading CustomSkinLoader… {pct}%', { pct }), pct };
    }
    case 'mod-placing':
      return working(t('Placing mod…'));
    case 'config-writing':
      return working(t('Writing config…'));
    // Also covers an install that has had no event yet, as it waits for its turn.
    default:
      return working(t('Queued'));
  }
}
