import { MC_RANGE_VARS } from '#shared/minecraft/versions';
import { ConfirmDialog } from '../../../components/ConfirmDialog';
import { useT } from '../../../i18n/lang';
import { useCompanion } from '../../../stores/companions';
import dialogs from '../../GameDialogs.module.css';
import { HerFace } from '../../HerFace';
import { Named } from '../../Named';
import { useLan } from '../lan';
import { useKezProfile } from '../startMinecraft';
import { VersionList } from '../VersionList';
import { KezProfileWay } from './KezProfileWay';

interface VersionDialogProps {
  characterId: string;
  message: string;
  onClose: () => void;
}

/** Says that companions can't join the version of the user's world, and which ones they can. */
export default function VersionDialog({ characterId, message, onClose }: VersionDialogProps) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Your companion');
  const profile = useKezProfile(onClose);
  const lan = useLan();
  const [, told] = /running Minecraft (.*?), which/.exec(message) ?? [];
  const version = told?.trim() || (lan?.kind === 'open' && lan.versionName);
  return (
    <ConfirmDialog
      title={t('Minecraft version not supported')}
      face={<HerFace characterId={characterId} />}
      width={480}
      scrimClose
      cancel={t('Close')}
      confirm={profile.label}
      busy={profile.busy || !profile.isKnown}
      onCancel={onClose}
      onConfirm={profile.go}
    >
      <p className={dialogs.news}>
        <Named text={t("{name} couldn't join.")} name={name} />{' '}
        {version
          ? t(
              'This world is running Minecraft {version}, which Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.',
              { ...MC_RANGE_VARS, version },
            )
          : t(
              'This world runs a Minecraft version Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.',
              MC_RANGE_VARS,
            )}
      </p>
      <details className={dialogs.hint}>
        <summary>{t('Which versions?')}</summary>
        <VersionList />
      </details>
      <p className={dialogs.hint}>
        {t('Play from the Kez profile instead. It runs {version}, with companion skins:', {
          version: MC_RANGE_VARS.recommended,
        })}
      </p>
      <KezProfileWay {...profile} />
    </ConfirmDialog>
  );
}
