import { useState } from 'react';
import { errorMessageOf } from '#shared/ipc/rejection';
import { usePictureChoice } from '../companion/portrait/usePictureChoice';
import { Group } from '../components/Group';
import { renewPortraitRef } from '../components/portraitSrc';
import { TextField } from '../components/TextField';
import { UserFace } from '../components/UserFace';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { inProfile } from '../link/profileStore';
import { changeConfig } from '../stores/changeConfig';
import { useDataStore } from '../stores/dataStore';
import { useSaveFailure } from '../stores/preferences';
import styles from './ProfileGroup.module.css';

/** The user's name and picture for companions. */
export function ProfileGroup() {
  const t = useT();
  return (
    <Group title={t('Profile')}>
      <div className={styles.profile}>
        <PictureButton />
        <NameField />
      </div>
    </Group>
  );
}

function PictureButton() {
  const t = useT();
  const picture = useDataStore((state) => state.userPicture);
  const { choose, busy, error, parts } = usePictureChoice('avatar', async (chosen) => {
    const name = await inProfile(kez.userApplyProfilePicture(chosen));
    useDataStore.setState({ userPicture: renewPortraitRef(name) });
  });
  return (
    <>
      <button
        type="button"
        className={styles.picture}
        aria-label={picture ? t('Change profile picture') : t('Add profile picture')}
        data-tip={picture ? t('Change profile picture') : t('Add profile picture')}
        aria-disabled={busy}
        onClick={choose}
      >
        <UserFace picture={picture} size={40} />
      </button>
      {error && (
        <p className={styles.error} role="alert">
          {error}
        </p>
      )}
      {parts}
    </>
  );
}

function NameField() {
  const t = useT();
  const name = useDataStore((state) => state.userName);
  const [draft, setDraft] = useState<string | null>(null);

  async function save(): Promise<void> {
    if (draft === null || draft.trim() === name) return setDraft(null);
    try {
      await inProfile(changeConfig({ preferred_name: draft }));
      useDataStore.setState({ userName: draft.trim() });
      useSaveFailure.setState(null);
      // Keep what the user has typed while saving.
      setDraft((now) => (now === draft ? null : now));
    } catch (error) {
      useSaveFailure.setState(errorMessageOf(error));
    }
  }

  return (
    <TextField
      className={styles.name}
      aria-label={t('Name')}
      placeholder={t('Your name')}
      value={draft ?? name}
      onChange={setDraft}
      onBlur={() => void save()}
      onEnter={(field) => field.blur()}
    />
  );
}
