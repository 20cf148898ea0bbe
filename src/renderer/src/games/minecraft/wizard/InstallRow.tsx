/*
 * Draws one selectable row for each detected install, with its current status, and for the
 * official launcher a choice of Minecraft version. Picks and versions live in the wizard store, so
 * the row only reads them and reports changes. `canSetUp` decides whether the checkbox works, and
 * if it doesn't, `whyNot` gives the reason below. `InstallName`, `Pill` and `Standing` also serve
 * the progress list.
 */
import type { ComponentProps } from 'react';
import type { McInstall } from '#shared/minecraft/installs';
import { installableMcVersions, MC_RECOMMENDED } from '#shared/minecraft/versions';
import { Checkbox } from '../../../components/Checkbox';
import { Select } from '../../../components/Select';
import { StatusLine } from '../../../components/StatusLine';
import { type Translate, useT } from '../../../i18n/lang';
import { commaList } from '../../../i18n/sentences';
import styles from './Wizard.module.css';
import { canSetUp, chooseVersion, pick, useWizard } from './wizardStore';

/**
 * The state's type comes from `StatusLine` itself, so the two can't drift apart.
 */
export interface Standing {
  state: ComponentProps<typeof StatusLine>['state'];
  label: string;
  detail?: string | null;
}

/** An install's status at the end of its row. */
export const Pill = ({ state, label, detail }: Standing) => (
  <StatusLine state={state} className={styles.pill}>
    <span>
      <b>{label}</b> {detail}
    </span>
  </StatusLine>
);

export const InstallName = ({ install: { label, path } }: { install: McInstall }) => (
  <span className={styles.name}>
    <b>{label}</b>
    <small>{path}</small>
  </span>
);

/** A Minecraft install that the user can select for the setup. */
export function InstallRow({ install }: { install: McInstall }) {
  const t = useT();
  const isPicked = useWizard(({ picked }) => picked.has(install.id));
  return (
    <li className={styles.install}>
      <Checkbox
        checked={isPicked}
        disabled={!canSetUp(install)}
        onChange={(isOn) => pick(install.id, isOn)}
      >
        <InstallName install={install} />
      </Checkbox>
      <Pill {...standingOf(install, t)} />
      {install.kind === 'vanilla' && <VersionChoice install={install} />}
      {!canSetUp(install) && <p>{whyNot(install, t)}</p>}
    </li>
  );
}

/** Explains why the setup can't prepare an install. */
function whyNot({ kind, loader, mc_version: version }: McInstall, t: Translate): string {
  // Must come before the loader checks: a Lunar install without a loader would otherwise be told
  // to add Fabric in CurseForge.
  if (kind === 'lunar') {
    return t(
      "Kez can join the same server, but Lunar doesn't support custom skin mods, so the bot will appear with a default Mojang skin.",
    );
  }
  if (loader === 'forge') return t('Runs Forge or NeoForge, whose worlds companions cannot join.');
  if (loader === null) return t('Has no Fabric, which companion skins need. Add it in CurseForge.');
  // The loader is neither Forge nor missing here, which leaves the Minecraft version as the
  // reason.
  return version
    ? t('Kez cannot join Minecraft {version}.', { version })
    : t("Couldn't determine MC version.");
}

function VersionChoice({
  install: { id, label, kez_ready_versions: ready = [], kez_versions: known = [] },
}: {
  install: McInstall;
}) {
  const t = useT();
  // Until the user chooses a version for this install, the recommended one is shown.
  const version = useWizard(({ versions }) => versions[id]) ?? MC_RECOMMENDED;
  // A known version that isn't ready has to be set up again. With known 1.21.4 and 26.1 but only
  // 1.21.4 ready, choosing 26.1 shows the repair hint and choosing 1.21.4 the ordinary one.
  const isRepair = known.includes(version) && !ready.includes(version);
  return (
    <>
      <div className={styles.version}>
        <span aria-hidden="true">{t('Minecraft version for the Kez profile')}</span>
        <Select
          aria-label={commaList(t('Minecraft version for the Kez profile'), label)}
          value={version}
          options={installableMcVersions.map((value) => ({
            value,
            label: ready.includes(value) ? t('{version} (set up)', { version: value }) : value,
          }))}
          onChange={(next) => chooseVersion(id, next)}
        />
      </div>
      <p>{isRepair ? repairHint(version, t) : profileHint(version, ready, t)}</p>
    </>
  );
}

/** Also fits a deleted profile, whose worlds remain. */
const repairHint = (version: string, t: Translate) =>
  t(
    'Sets up your "Kez {version}" profile again. Your worlds and your own profiles are not changed.',
    {
      version,
    },
  );

/**
 * Lists the ready profiles if there are some, whichever version is selected. Only a launcher
 * without ready profiles gets the text that names the selected version.
 */
const profileHint = (version: string, ready: readonly string[], t: Translate) =>
  ready.length > 0
    ? t(
        'Kez profiles already in your launcher: {versions}. Picking another version adds one more; your own profiles are not changed.',
        { versions: commaList(...ready) },
      )
    : t(
        'Adds a separate "Kez {version}" profile to your launcher. Your own profiles are not changed.',
        { version },
      );

/**
 * The first match wins, so the order matters: each later check relies on the earlier ones having
 * failed.
 */
function standingOf(install: McInstall, t: Translate): Standing {
  const { kind, kez_enabled, csl_installed, csl_version, loader, loader_version } = install;
  if (kind === 'lunar') return { state: 'warning', label: t('Limited') };
  // Kez is set up but its skin mod is gone. This goes before the version check, which would
  // otherwise report a missing mod as mere drift.
  if (kez_enabled && !csl_installed) {
    return {
      state: 'stopped',
      label: t('Mod missing'),
      detail: t('Re-run setup to reinstall.'),
    };
  }
  // The mod is there, but the loader, its version or the mod's version is unknown. A single gap is
  // enough.
  if (kez_enabled && !(loader && loader_version && csl_version)) {
    return { state: 'warning', label: t('Version drift'), detail: t('Re-run setup to update.') };
  }
  // All three values are present by now, so the detail has no gaps, for example "Fabric 0.16.9 ·
  // CSL 14.2".
  if (kez_enabled) {
    // Every loader other than Fabric is shown as Forge.
    const name = loader === 'fabric' ? 'Fabric' : 'Forge';
    const detail = `${name} ${loader_version} · CSL ${csl_version}`;
    return { state: 'good', label: t('Kez enabled'), detail };
  }
  if (kind === 'vanilla') return { state: 'off', label: t('Vanilla launcher') };
  // What remains is neither Lunar nor the official launcher, and has no Kez. An unknown Minecraft
  // version shows as "?".
  return { state: 'off', label: 'CurseForge', detail: `· ${install.mc_version ?? '?'}` };
}
