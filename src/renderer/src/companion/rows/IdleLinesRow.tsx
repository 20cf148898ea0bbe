import { useEffect, useState } from 'react';
import { Toggle } from '../../components/Toggle';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';

/** Whether the companion on the desktop speaks on her own. */
export function IdleLinesRow() {
  const t = useT();
  const { companion, trackAction } = useProfile();
  const [isOn, setOn] = useState<boolean>();
  useEffect(() => {
    kez.getConfig().then(
      (config) => setOn(config.kezlink_deafened !== true),
      () => {},
    );
  }, []);
  const change = (next: boolean) => {
    trackAction(next ? 'idle_lines_on' : 'idle_lines_off');
    setOn(next);
    kez.kezlinkSetIdleLines(next).then(setOn, () => setOn(!next));
  };
  return (
    <ProfileRow
      row="idle_lines"
      label={t('Idle lines')}
      tip={t('Lines {name} says on the desktop without being asked. A click still gets a reply.', {
        name: companion.name,
      })}
      value={isOn === undefined ? undefined : isOn ? t('On') : t('Off')}
    >
      <Toggle
        aria-label={t('Idle lines')}
        on={isOn === true}
        disabled={isOn === undefined}
        onChange={change}
      />
    </ProfileRow>
  );
}
