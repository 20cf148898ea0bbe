/*
 * Defines the wizard's pages and picks the one for the store's current step. The pages keep almost
 * no state: their buttons call store functions such as `detect`, `install` and `showStep`, and a
 * new step then brings the next page. Each page fills a `PageFrame`, which focuses the last
 * enabled button, so the order of the buttons matters. The welcome, none-found and failure pages
 * pass no step number and so show no step count.
 */
import { type ComponentType, useState } from 'react';
import { Button } from '../../../components/Button';
import { Skeleton } from '../../../components/Skeleton';
import { useT } from '../../../i18n/lang';
import { useUiStore } from '../../../stores/uiStore';
import { Valley } from '../Valley';
import { DonePage } from './DonePage';
import { adviceOn, InstallProgress } from './InstallProgress';
import { InstallRow } from './InstallRow';
import { PageFrame } from './PageFrame';
import styles from './Wizard.module.css';
import {
  cancelInstall,
  canSetUp,
  closeWizard,
  detect,
  install,
  pickedInstalls,
  showStep,
  useWizard,
  type WizardStep,
} from './wizardStore';

function WelcomePage() {
  const t = useT();
  // Changes only the wording of the button, which closes the wizard in both cases.
  const isReentry = useWizard((wizard) => wizard.isReentry);
  return (
    <PageFrame
      title={t('Set up Minecraft for Kez')}
      buttons={
        <>
          <Button kind="quiet" className={styles.back} onClick={closeWizard}>
            {isReentry ? t('Back to settings') : t('Set up later')}
          </Button>
          <Button onClick={detect}>{t('Begin')}</Button>
        </>
      }
    >
      <p>
        {t(
          'Kez adds a separate "Kez" profile to your Minecraft launcher: Fabric on a Minecraft version Kez can join, plus a small mod (CustomSkinLoader) so each companion shows their own skin and name in your world. Your own profile is not changed. Takes about a minute.',
        )}
      </p>
      <p>{t('If the Minecraft Launcher is open, quit it before you begin.')}</p>
      <Valley className={styles.valley} />
    </PageFrame>
  );
}

/**
 * Starts no search itself: `detect` is called by the button on the page before, and the store's
 * next step replaces this page.
 */
function DetectingPage() {
  const t = useT();
  return (
    <PageFrame
      step={1}
      title={t('Looking for Minecraft installs')}
      buttons={
        <Button kind="quiet" onClick={closeWizard}>
          {t('Cancel')}
        </Button>
      }
    >
      <p role="status">
        {t(
          'Scanning your Minecraft launcher and CurseForge instances. This stays on your computer.',
        )}
      </p>
      <div className={styles.installs} aria-hidden="true">
        {[0, 1].map((row) => (
          <div key={row} className={styles.coming}>
            <Skeleton width={18} height={18} />
            <Skeleton width={150} />
            <Skeleton width={270} />
          </div>
        ))}
      </div>
    </PageFrame>
  );
}

function NoneFoundPage() {
  const t = useT();
  const toSettings = () => {
    // Closes first, because `SetupWizard` would show a wizard that is still open as a dialog over
    // the settings.
    closeWizard();
    useUiStore.getState().navigate({ kind: 'settings' });
  };
  return (
    <PageFrame
      title={t("We couldn't find Minecraft")}
      buttons={
        <>
          <Button kind="quiet" className={styles.back} onClick={detect}>
            {t('Try again')}
          </Button>
          <Button onClick={toSettings}>{t('Open settings')}</Button>
        </>
      }
    >
      <p>
        {t(
          "Kez looked in the usual places and didn't find a Minecraft install. Install Minecraft from minecraft.net or the CurseForge app, play it once, and then run this setup again from Settings.",
        )}
      </p>
    </PageFrame>
  );
}

function PickPage() {
  const t = useT();
  const installs = useWizard((wizard) => wizard.installs);
  const isNonePicked = useWizard(({ picked }) => picked.size === 0);
  // True for an empty list too. The page then offers only to close the wizard, since no choice
  // could enable "Continue".
  const isNoneAble = !installs.some(canSetUp);
  return (
    <PageFrame
      step={2}
      title={t('Pick which installs to enable')}
      buttons={
        <>
          <Button kind="quiet" className={styles.back} onClick={() => showStep('welcome')}>
            {t('Back')}
          </Button>
          {isNoneAble ? (
            <Button onClick={closeWizard}>{t('Got it')}</Button>
          ) : (
            <Button disabled={isNonePicked} onClick={install}>
              {t('Continue')}
            </Button>
          )}
        </>
      }
    >
      <p>
        {isNoneAble
          ? t(
              'Kez can set up none of these. Companions can still join you: open a world without Forge to LAN, and press Launch.',
            )
          : t(
              'Pick a Minecraft version for each launcher. Kez adds a separate "Kez <version>" profile there with Fabric and the companion-skin mod, and leaves your own profiles alone. Already-modded CurseForge instances get only the mod jar.',
            )}
      </p>
      <ul className={styles.installs} aria-label={t('Detected Minecraft installs')}>
        {installs.map((each) => (
          <InstallRow key={each.id} install={each} />
        ))}
      </ul>
    </PageFrame>
  );
}

function InstallingPage() {
  const t = useT();
  const wizard = useWizard();
  // Nothing here sets it back. The button stays busy until the wizard moves on and the page
  // unmounts, which also prepares a fresh state for the next attempt.
  const [isCancelling, setCancelling] = useState(false);
  const cancel = () => {
    setCancelling(true);
    cancelInstall();
  };
  return (
    <PageFrame
      step={3}
      title={t('Setting up your installs')}
      buttons={
        <Button kind="quiet" busy={isCancelling} onClick={cancel}>
          {t('Cancel')}
        </Button>
      }
    >
      <p role="status">
        {t('Downloading Fabric Loader and CustomSkinLoader. Keep the Minecraft Launcher closed.')}
      </p>
      <InstallProgress installs={pickedInstalls(wizard)} />
    </PageFrame>
  );
}

function FailedPage() {
  const t = useT();
  const wizard = useWizard();
  // `failure` concerns the setup as a whole. If it is set, it replaces the message about a single
  // install, and the list of installs is left out.
  const { results, failure } = wizard;
  const failed = results.filter(({ ok }) => !ok);
  const hasFailed = (id: string) => failed.some(({ installId }) => installId === id);
  const picked = pickedInstalls(wizard);
  // Puts the failed installs on top. The sort is stable and works on a copy: if only B failed, A,
  // B, C becomes B, A, C.
  const inOrder = picked.toSorted((a, b) => Number(hasFailed(b.id)) - Number(hasFailed(a.id)));
  // Undefined if nothing is picked, so the name below has a fallback.
  const [first] = inOrder;
  // The message falls back to "an unknown error" if there is no advice. Advice such as "The disk
  // is full." loses its full stop before it goes into the sentence.
  const about = {
    name: first?.label ?? t('One install'),
    // The sentence already ends with a full stop.
    message: (adviceOn(failed[0] ?? {}, t) ?? t('an unknown error')).replace(/\.+$/, ''),
  };
  // Claims that the others are ready only if that is certain: one failure, a result for every
  // picked install, and more than one picked. With three picked and one failed, three results make
  // it true, but two don't, as the third install's outcome is unknown.
  const areOthersReady =
    failed.length === 1 && results.length === picked.length && picked.length > 1;
  const again = { label: t('Try again'), act: install };
  const continueAnyway = { label: t('Continue anyway'), act: () => showStep('done') };
  // The recommended action becomes the last button and so gets the focus. If at least one install
  // succeeded, that is to continue; if none did, continuing gains nothing and trying again comes
  // first.
  const [other, recommended] = results.some(({ ok }) => ok)
    ? [again, continueAnyway]
    : [continueAnyway, again];
  return (
    <PageFrame
      title={
        failure
          ? t("Setup couldn't finish")
          : t("{count, plural, one {One install} other {# installs}} couldn't finish", {
              count: failed.length,
            })
      }
      buttons={
        <>
          <Button kind="quiet" className={styles.back} onClick={() => showStep('pick')}>
            {t('Back')}
          </Button>
          <Button kind="quiet" onClick={other.act}>
            {other.label}
          </Button>
          <Button onClick={recommended.act}>{recommended.label}</Button>
        </>
      }
    >
      <p role="alert">
        {failure ??
          (areOthersReady
            ? t(
                '{name} hit an error: {message}. The other installs are ready. You can re-run setup for this one later from Settings.',
                about,
              )
            : t(
                '{name} hit an error: {message}. You can re-run setup later from Settings.',
                about,
              ))}
      </p>
      {!failure && <InstallProgress installs={inOrder} />}
    </PageFrame>
  );
}

/**
 * The type demands a page for each step, so a new `WizardStep` without one fails the type check.
 * `FailedPage` also handles several failures, despite the key.
 */
const PAGES: Record<WizardStep, ComponentType> = {
  welcome: WelcomePage,
  detecting: DetectingPage,
  'none-found': NoneFoundPage,
  pick: PickPage,
  installing: InstallingPage,
  'one-failed': FailedPage,
  done: DonePage,
};

/** The current page of the wizard. */
export function WizardPage() {
  const step = useWizard((wizard) => wizard.step);
  // A step of `null` means the wizard is closed, and nothing is rendered.
  const Page = step && PAGES[step];
  // Each step mounts its page afresh, so `PageFrame` moves the focus again; its effect runs only
  // on mount.
  return Page && <Page key={step} />;
}
