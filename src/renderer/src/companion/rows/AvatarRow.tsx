import { useState } from 'react';
import { Button } from '../../components/Button';
import { useT } from '../../i18n/lang';
import { isOwn } from '../access';
import { AvatarsModal } from '../avatars/AvatarsModal';
import { kindText } from '../avatars/copy';
import { useLibrary } from '../avatars/useLibrary';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';

/** The avatar that the user sees. */
export function AvatarRow() {
  const t = useT();
  const { companion, kind, trackAction } = useProfile();
  const { view } = useLibrary(companion.id);
  const [open, setOpen] = useState(false);

  const { list, effective_id } = view ?? {};
  const avatar = list?.avatars.find(({ id }) => id === effective_id);
  const canManage = isOwn(kind) || list?.is_owner === true;
  const canPick = list !== undefined && !canManage && list.avatars.length > 1;
  if (!canManage && !canPick) return null;
  return (
    <>
      <ProfileRow
        row="avatar"
        label={t('Avatar')}
        tip={t('The picture used for RazodAdad and calls.')}
        value={
          !avatar || avatar.source === 'card'
            ? t('Card image')
            : (avatar.name ?? t(kindText(avatar)))
        }
      >
        <Button
          kind="secondary"
          size="sm"
          onClick={() => {
            trackAction(canManage ? 'manage_avatars' : 'change_avatar');
            setOpen(true);
          }}
        >
          {canManage ? t('Manage') : t('Change')}
        </Button>
      </ProfileRow>
      {open && (
        <AvatarsModal
          characterId={companion.id}
          manage={canManage}
          onClose={() => setOpen(false)}
        />
      )}
    </>
  );
}
