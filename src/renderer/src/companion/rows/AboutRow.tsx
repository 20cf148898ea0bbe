import type { Character } from '#shared/character';
import { Row } from '../../components/Row';
import { TextField } from '../../components/TextField';
import { useT } from '../../i18n/lang';
import { EditorBlock } from '../editing/EditorBlock';
import { useEditor } from '../editing/useEditor';
import { useGoingPublic } from '../goingPublic';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';
import { UserText } from '../UserText';
import styles from './AboutRow.module.css';

interface About {
  name: string;
  description: string;
}

const read = ({ name, description }: Character): About => ({
  name,
  description: description ?? '',
});

const write = (companion: Character, { name, description }: About): Character => ({
  ...companion,
  name: name.trim(),
  description: description.trim() || null,
});

/** The companion's name, and the description for other users. */
export function AboutRow() {
  const t = useT();
  const { companion, access } = useProfile();
  if (access.about === 'edit') return <AboutEditor />;
  const { name, description } = companion;
  return (
    <ProfileRow
      row="about"
      label={t('Name and description')}
      tall
      value={
        <>
          {name}
          <UserText text={description?.trim() || t('No description yet.')} lines={3} />
        </>
      }
    />
  );
}

function AboutEditor() {
  const t = useT();
  const { companion } = useProfile();
  const asksForDescription = useGoingPublic(({ waiting }) => waiting === companion.id);
  const editor = useEditor({
    section: 'about',
    read,
    write,
    problem: ({ name }) => (name.trim() ? null : t('Name cannot be empty.')),
  });
  const { value, change, busy, error } = editor;
  return (
    <EditorBlock row="about" label={t('Name and description')} editor={editor}>
      {asksForDescription && (
        <p role="status" className={styles.notice}>
          {t(
            'Going public needs a description. Add one and press Save to continue publishing {name}.',
            { name: companion.name },
          )}
        </p>
      )}
      <Row
        label={t('Name')}
        value={
          <TextField
            aria-label={t('Companion name')}
            aria-invalid={error !== null && !value.name.trim()}
            disabled={busy}
            value={value.name}
            onChange={(name) => change({ ...value, name })}
          />
        }
      />
      <Row
        tall
        label={t('Description')}
        hint={t('For you and other players')}
        value={
          <TextField
            multiline
            rows={3}
            autoFocus={asksForDescription}
            aria-label={t('Description')}
            disabled={busy}
            value={value.description}
            onChange={(description) => change({ ...value, description })}
          />
        }
      />
    </EditorBlock>
  );
}
