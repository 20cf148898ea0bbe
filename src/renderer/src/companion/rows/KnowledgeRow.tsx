import { useEffect, useEffectEvent, useState } from 'react';
import { Button } from '../../components/Button';
import { useT } from '../../i18n/lang';
import { KnowledgeModal } from '../knowledge/KnowledgeModal';
import { useKnowledge } from '../knowledge/useKnowledge';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';

/** The texts that the companion was given to know. */
export function KnowledgeRow() {
  const t = useT();
  const { companion, trackAction } = useProfile();
  const { id, name } = companion;
  const knowledge = useKnowledge(id);
  const { entries, load } = knowledge;
  const [open, setOpen] = useState(false);
  // If loading fails, the row shows no number. The dialog explains the error.
  const count = useEffectEvent(() => load().catch(() => {}));
  useEffect(() => void count(), []);
  return (
    <>
      <ProfileRow
        row="knowledge"
        label={t('Knowledge')}
        tip={t('Files and notes {name} can read when you talk.', { name })}
        value={
          entries &&
          (entries.length
            ? t('{n, plural, one {# entry} other {# entries}}', { n: entries.length })
            : t('None yet'))
        }
      >
        <Button
          kind="secondary"
          size="sm"
          onClick={() => {
            trackAction('knowledge');
            setOpen(true);
          }}
        >
          {t('Manage')}
        </Button>
      </ProfileRow>
      {open && (
        <KnowledgeModal
          companion={companion}
          knowledge={knowledge}
          onClose={() => setOpen(false)}
        />
      )}
    </>
  );
}
