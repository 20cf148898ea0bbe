import { useState } from 'react';
import { forgeHostBlock, type LanHost, type LanHostWarning } from '#shared/minecraft/lanHost';
import { Checkbox } from '../../../components/Checkbox';
import { type Translate, useT } from '../../../i18n/lang';
import { savePreferences } from '../../../stores/preferences';
import { CompanionDialog } from '../../CompanionDialog';
import dialogs from '../../GameDialogs.module.css';
import { join } from '../../summon';
import { acceptHost, type HostCaveat } from '../obstacles';
import { useKezProfile } from '../startMinecraft';
import { KezProfileSteps } from './KezProfileSteps';

interface HostWarningDialogProps {
  characterId: string;
  warning: LanHostWarning;
  host: LanHost;
  onClose: () => void;
}

/** Warns about problems with the Minecraft that hosts the user's world. */
export default function HostWarningDialog(props: HostWarningDialogProps) {
  const { warning, ...rest } = props;
  return warning === 'forge' ? <ForgeHost {...rest} /> : <Prompt {...rest} warning={warning} />;
}

/** Companions can't join a Forge world, so suggest one that they can. */
function ForgeHost({ characterId, host, onClose }: Omit<HostWarningDialogProps, 'warning'>) {
  const t = useT();
  const profile = useKezProfile(onClose);
  const loader = forgeHostBlock(host)?.loader ?? 'Forge';
  return (
    <CompanionDialog
      title={t("Kez can't join {loader} worlds", { loader })}
      characterId={characterId}
      news={t(
        'Your world is hosted from {loader}. {name} joins as a normal Minecraft player, and {loader} worlds turn those players away, so the summon would fail. To play together, host a world from the Kez profile instead:',
        { loader },
      )}
      cancel={t('Got it')}
      confirm={profile.label}
      confirmDisabled={profile.busy || !profile.isKnown}
      onCancel={onClose}
      onConfirm={profile.startOrSetUp}
    >
      <KezProfileSteps {...profile} />
    </CompanionDialog>
  );
}

/** Warns that the companion can join, but may look different or lack something. */
function Prompt({
  characterId,
  warning,
  host,
  onClose,
}: HostWarningDialogProps & { warning: HostCaveat }) {
  const t = useT();
  const [isLast, setLast] = useState(false);
  const { title, text, hint } = wordsOn(warning, host, t);
  function joinAnyway() {
    acceptHost(warning);
    if (isLast) void savePreferences({ [`hide_${warning}_host_warning`]: true });
    onClose();
    join(characterId, 'minecraft');
  }
  return (
    <CompanionDialog
      title={title}
      characterId={characterId}
      width={440}
      news={text}
      confirm={t('Summon anyway')}
      onCancel={onClose}
      onConfirm={joinAnyway}
    >
      <p className={dialogs.hint}>{hint}</p>
      {warning !== 'lunar' && (
        <div className={dialogs.hint}>
          <Checkbox checked={isLast} onChange={setLast}>
            {t("Don't show this again")}
          </Checkbox>
        </div>
      )}
    </CompanionDialog>
  );
}

const LOADERS: Partial<Record<LanHost['client'], string>> = {
  neoforge: 'NeoForge',
  forge: 'Forge',
  quilt: 'Quilt',
  fabric: 'Fabric',
};

function wordsOn(warning: HostCaveat, { client, forgeModCount: count }: LanHost, t: Translate) {
  if (warning === 'lunar') {
    return {
      title: t('Lunar Client detected'),
      text: t(
        'Your world is hosted from Lunar Client. {name} can join and play normally, but Lunar does not load the skin mod, so {name} may appear with a default Minecraft skin.',
      ),
      hint: t(
        'To see custom skins, host the world from an install set up in skin setup (Settings).',
      ),
    };
  }
  if (warning === 'vanilla') {
    return {
      title: t('Vanilla Minecraft detected'),
      text: t(
        "Your world is running vanilla Minecraft without Kez's skin mod. {name} can join and play normally, but will appear with a default Minecraft skin.",
      ),
      hint: t(
        'To see custom skins, run skin setup (Settings) and host the world from the Kez profile.',
      ),
    };
  }
  const title = t('Modded Minecraft detected');
  const loader = LOADERS[client] ?? t('a mod loader');
  if (client === 'forge' || client === 'neoforge') {
    return {
      title,
      text: t(
        "Your world looks like it may be running {loader}. {name} can't join {loader} worlds, so if it is, the summon will fail.",
        { loader },
      ),
      hint: t('If the join fails, host your world from the Kez profile in the Minecraft Launcher.'),
    };
  }
  return {
    title,
    text: count
      ? t(
          "Your world is running {loader} with {count} mods. {name} joins as a vanilla player: performance and shader mods are fine, but mods that add new blocks or items, and some map mods like Xaero's, may stop {name} from joining.",
          { loader, count },
        )
      : t(
          "Your world is running {loader}. {name} joins as a vanilla player: performance and shader mods are fine, but mods that add new blocks or items, and some map mods like Xaero's, may stop {name} from joining.",
          { loader },
        ),
    hint: t('If the join fails, try a world without server-side mods.'),
  };
}
