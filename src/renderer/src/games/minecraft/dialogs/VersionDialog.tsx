import { MC_RANGE_VARS } from '#shared/minecraft/versions';
import { useT } from '../../../i18n/lang';
import { sentences } from '../../../i18n/sentences';
import { CompanionDialog } from '../../CompanionDialog';
import dialogs from '../../GameDialogs.module.css';
import { useLan } from '../lan';
import { useKezProfile } from '../startMinecraft';
import { VersionList } from '../VersionList';
import { KezProfileSteps } from './KezProfileSteps';

interface VersionDialogProps {
  characterId: string;
  message: string;
  onClose: () => void;
}

/**
 * Says that companions can't join the version of the user's world, and which ones they can join.
 */
export default function VersionDialog({ characterId, message, onClose }: VersionDialogProps) {
  const t = useT();
  const profile = useKezProfile(onClose);
  const lan = useLan();
  const [, namedVersion] = /running Minecraft (.*?), which/.exec(message) ?? [];
  const version = namedVersion?.trim() || (lan?.kind === 'open' && lan.versionName);
  const why = version
    ? t(
        'This world is running Minecraft {version}, which Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.',
        { ...MC_RANGE_VARS, version },
      )
    : t(
        'This world runs a Minecraft version Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.',
        MC_RANGE_VARS,
      );
  return (
    <CompanionDialog
      title={t('Minecraft version not supported')}
      characterId={characterId}
      news={sentences(t("{name} couldn't join."), why)}
      cancel={t('Close')}
      confirm={profile.label}
      confirmDisabled={profile.busy || !profile.isKnown}
      onCancel={onClose}
      onConfirm={profile.startOrSetUp}
    >
      <details className={dialogs.hint}>
        <summary>{t('Which versions?')}</summary>
        <VersionList />
      </details>
      <p className={dialogs.hint}>
        {t('Play from the Kez profile instead. It runs {version}, with companion skins:', {
          version: MC_RANGE_VARS.recommended,
        })}
      </p>
      <KezProfileSteps {...profile} />
    </CompanionDialog>
  );
}
