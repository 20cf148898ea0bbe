import { MC_RANGE_VARS } from '#shared/minecraft/versions';
import { Button } from '../../../components/Button';
import { StatusLine } from '../../../components/StatusLine';
import { useT } from '../../../i18n/lang';
import { CompanionDialog } from '../../CompanionDialog';
import dialogs from '../../GameDialogs.module.css';
import { summon } from '../../summon';
import { useKezProfile } from '../startMinecraft';
import styles from './Dialogs.module.css';
import { FirewallHint, Steps } from './KezProfileSteps';

interface NoWorldDialogProps {
  characterId: string;
  onClose: () => void;
}

/** Explains how to open a world, after a companion has found none. */
export default function NoWorldDialog({ characterId, onClose }: NoWorldDialogProps) {
  const t = useT();
  const { isReady, label, busy, note, startOrSetUp } = useKezProfile(onClose);
  return (
    <CompanionDialog
      title={t("Couldn't reach your world")}
      characterId={characterId}
      news={t("{name} couldn't join because no open LAN world was found. To fix it:")}
      cancel={t('Close')}
      other={
        isReady && (
          <Button kind="ghost" busy={busy} onClick={startOrSetUp}>
            {label}
          </Button>
        )
      }
      confirm={t('Try again')}
      onCancel={onClose}
      onConfirm={() => {
        onClose();
        void summon(characterId, 'minecraft');
      }}
    >
      <Steps
        steps={[
          t('Open your world in Minecraft Java.'),
          t('Press Esc and choose Open to LAN.'),
          t('Click Start LAN World.'),
          t('Return to Kez and try the summon again.'),
        ]}
      />
      <p className={dialogs.hint}>
        {t(
          'The world must be running on this computer. Once it is open to LAN, Kez finds it automatically.',
        )}
      </p>
      <FirewallHint className={dialogs.hint} />
      <p className={dialogs.hint}>
        {t(
          'Your world also needs a supported Minecraft Java version. Kez supports versions up to {latest}.',
          { latest: MC_RANGE_VARS.newest },
        )}
      </p>
      {note && (
        <StatusLine state={note.state} className={styles.note}>
          {note.text}
        </StatusLine>
      )}
    </CompanionDialog>
  );
}
