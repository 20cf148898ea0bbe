/*
 * Shows how the setup ended and what the user should do next. The page derives everything from the
 * wizard's `installs`, `results` and `failure`: a heading, one paragraph of advice, and a list of
 * linked mods for each result that has one. If a launcher profile was set up, it also offers to
 * start Minecraft through `useStartMinecraft`, whose note then appears on the page.
 */
import { selectTargetMcVersion } from '#shared/minecraft/versions';
import type { ExcludedMod, WizardInstallResult } from '#shared/minecraft/wizard';
import { Button } from '../../../components/Button';
import { StatusLine } from '../../../components/StatusLine';
import { WARN_COPY } from '../../../errors/errorCopy';
import { type Translate, useT } from '../../../i18n/lang';
import { quoted, sentences } from '../../../i18n/sentences';
import { OwnWorldsHint } from '../dialogs/KezProfileSteps';
import { useStartMinecraft } from '../startMinecraft';
import { PageFrame } from './PageFrame';
import styles from './Wizard.module.css';
import { closeWizard, useWizard } from './wizardStore';

/** The wizard's result, and the next step. */
export function DonePage() {
  const t = useT();
  const wizard = useWizard();
  const { installs, results, failure } = wizard;
  const { busy, note, start } = useStartMinecraft();
  // One failed install is enough, and so is a `failure` of the setup as a whole, even if every
  // result is ok.
  const isFaulty = failure !== null || results.some(({ ok }) => !ok);
  // Gives undefined if the result's install is not in the list. The callers below handle that with
  // `?.` or a fallback.
  const installOf = ({ installId }: WizardInstallResult) =>
    installs.find(({ id }) => id === installId);
  // The first successful launcher result with a known version. It decides whether the start button
  // appears and which version that button starts, so a CurseForge result doesn't count.
  const built = results.find(
    (result) => result.ok && result.installedMcVersion && installOf(result)?.kind === 'vanilla',
  );
  // `profileName` is hoisted, but it calls `installOf`, a constant, so this line must stay below
  // that one.
  const profile = profileName();

  function profileName(): string {
    const ready = results.find(({ ok }) => ok);
    const install = ready && installOf(ready);
    // Used when nothing succeeded or the install can't be found. The words are chosen to fit
    // before "profile" in the sentences below.
    if (!install) return t('your modded');
    // A launcher profile is named after its Minecraft version, while other installs go by their
    // own label.
    return install.kind === 'vanilla'
      ? quoted(`Kez ${selectTargetMcVersion(ready.installedMcVersion)}`)
      : quoted(install.label);
  }
  // The cases go from worst to best, and each relies on the ones before: past the first, something
  // succeeded; past the second, there is a launcher profile to start.
  function whatNext(): string {
    if (!results.some(({ ok }) => ok)) {
      return t('No install is ready yet. You can run the setup again from Settings.');
    }
    if (!built) {
      // A sentence, which hides the outer `start` function within this block.
      const start = t(
        'Start {profile} in CurseForge, and open or create a world. Companions will appear with their chosen skin and username.',
        { profile },
      );
      // With one CurseForge install ready and another failed, the user gets both sentences.
      return isFaulty
        ? sentences(start, t('You can re-run setup for the others from Settings.'))
        : start;
    }
    // A launcher profile is ready here, but another install or the setup as a whole failed.
    if (isFaulty) {
      return t(
        "Some installs didn't finish, but the rest are ready. Open Minecraft, pick the {profile} profile from the launcher dropdown, and start your world. You can re-run setup for the others from Settings.",
        { profile },
      );
    }
    return t(
      'Press Start Minecraft to open the launcher with the {profile} profile selected, then press Play and open or create a world. Companions will appear with their chosen skin and username.',
      { profile },
    );
  }
  return (
    <PageFrame
      step={4}
      title={isFaulty ? t('Setup finished with issues') : t('All set')}
      buttons={
        <>
          {built && (
            <Button kind="ghost" busy={busy} onClick={() => start(built.installedMcVersion)}>
              {t('Start Minecraft')}
            </Button>
          )}
          <Button onClick={closeWizard}>{t('Finish setup')}</Button>
        </>
      }
    >
      <StatusLine state={isFaulty ? 'warning' : 'good'}>
        {isFaulty ? t('Some installs skipped') : t('All set')}
      </StatusLine>
      <p>{whatNext()}</p>
      {built && <OwnWorldsHint />}
      {note && <StatusLine state={note.state}>{note.text}</StatusLine>}
      {results.map((result) => (
        <LinkedMods key={result.installId} result={result} label={installOf(result)?.label} />
      ))}
    </PageFrame>
  );
}

/** Lists which of the user's mods were added to the new profile. */
function LinkedMods({ result, label }: { result: WizardInstallResult; label?: string }) {
  const t = useT();
  const { ok, modLinkSummary: mods } = result;
  // A failed result, one without a summary, or one whose install wasn't found has nothing to list.
  if (!ok || !mods || !label) return null;
  const { linked: count, excluded, excludedJars } = mods;
  // Zero linked and zero excluded would only give an empty report. With 12 linked and 3 excluded
  // the text is "Linked 12 mods, excluded 3."; with 1 and 0 it is "Linked 1 mod."
  if (count + excluded === 0) return null;
  return (
    <div className={styles.mods}>
      <b>{label}</b>
      <p>
        {excluded > 0
          ? t('{count, plural, one {Linked 1 mod} other {Linked # mods}}, excluded {excluded}.', {
              count,
              excluded,
            })
          : t('{count, plural, one {Linked 1 mod.} other {Linked # mods.}}', { count })}
      </p>
      {excludedJars.length > 0 && (
        <details>
          <summary>{t('Show excluded mods')}</summary>
          <ul>
            {excludedJars.map((jar) => (
              <li
                key={jar.name}
                data-tip={isUnread(jar) ? t(WARN_COPY.MOD_SCAN_PARSE_FAIL) : undefined}
              >
                {jar.name}: {reasonOf(jar, t)}
              </li>
            ))}
          </ul>
        </details>
      )}
    </div>
  );
}

/**
 * These reasons mean that Kez couldn't learn what the mod needs, so the list adds a tooltip. The
 * other reasons explain themselves.
 */
const isUnread = ({ reason }: ExcludedMod) =>
  reason === 'unparseable' || reason === 'no-metadata' || reason === 'read-error';

function reasonOf({ reason, declaredMc }: ExcludedMod, t: Translate): string {
  switch (reason) {
    case 'mc-version-mismatch':
      // The mod's own version is named only if it declared one.
      return declaredMc
        ? t('targets MC {version}', { version: declaredMc })
        : t('wrong MC version');
    case 'unparseable':
      return t('metadata unreadable');
    case 'no-metadata':
      return t('no mod metadata');
    case 'other-loader':
      return t('made for another mod loader');
    case 'missing-mod':
      return t('needs another mod');
    case 'for-everybody':
      return t('may keep companions out');
    // Covers `read-error` and any reason without a case of its own.
    default:
      return t('read error');
  }
}
