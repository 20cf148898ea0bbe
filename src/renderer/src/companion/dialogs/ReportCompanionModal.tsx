import { useId, useState } from 'react';
import type { Character } from '#shared/character';
import { msg } from '#shared/i18n/message';
import { Button } from '../../components/Button';
import { Checkbox } from '../../components/Checkbox';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { TextField } from '../../components/TextField';
import { FeedbackSent } from '../../feedback/FeedbackSent';
import { useSubmission } from '../../feedback/useSubmission';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { keepDraft, useDraft } from '../../stores/drafts';
import styles from './dialogs.module.css';

const REASONS = [
  ['sexual_minors', msg('Sexual content involving minors')],
  ['sexual_content', msg('Sexual or explicit content')],
  ['hate_harassment', msg('Hate or harassment')],
  ['violence_self_harm', msg('Violence or self harm')],
  ['copyright', msg('Copyright infringement')],
  ['impersonation', msg('Impersonation')],
  ['live2d', msg('Inappropriate Live2D avatar')],
  ['spam', msg('Spam or misleading')],
  ['other', msg('Other')],
] as const;
type Reason = (typeof REASONS)[number][0];

const FAILURES = {
  PROXY_RATE_LIMITED: msg('Daily report limit reached. Try again tomorrow.'),
  PROXY_NO_SESSION: msg('Sign in to report a companion.'),
  unsent: msg('Report could not be sent. Check your connection and try again.'),
};

/** Reports another user's companion to the hosted service. */
export function ReportCompanionModal({
  companion: { id, name, public_id },
  onClose,
}: {
  companion: Character;
  onClose: () => void;
}) {
  const t = useT();
  const form = useId();
  const [reasons, setReasons] = useState<readonly Reason[]>([]);
  const draftKey = `report:${id}`;
  const details = useDraft<string>(draftKey) ?? '';
  const write = (draft: string) => keepDraft(draftKey, draft || null);
  const { phase, error, submit } = useSubmission(FAILURES);

  const comment = details.trim();
  const other = reasons.includes('other');
  const ready = reasons.length > 0 && (!other || comment !== '') && phase === 'writing';

  async function send(): Promise<void> {
    const isSent = await submit(
      kez.reportSubmit({
        reasons: [...reasons],
        characterName: name,
        ...(comment && { comment }),
        ...(public_id && { characterPublicId: public_id }),
      }),
    );
    if (isSent) write('');
  }

  if (phase === 'sent') {
    return (
      <FeedbackSent title={t('Report sent')} onClose={onClose}>
        {t(
          'Thank you. We review reports within 24 hours and remove companions that break the rules.',
        )}
      </FeedbackSent>
    );
  }
  return (
    <ModalShell width={440} title={t('Report {name}', { name })} scrimClose onClose={onClose}>
      <p className={styles.text}>
        {t('What is wrong with this companion? Select all that apply.')}
      </p>
      <form
        id={form}
        onSubmit={(event) => {
          event.preventDefault();
          if (ready) void send();
        }}
      >
        <div className={styles.reasons}>
          {REASONS.map(([reason, label]) => (
            <Checkbox
              key={reason}
              checked={reasons.includes(reason)}
              onChange={(on) =>
                setReasons(on ? [...reasons, reason] : reasons.filter((each) => each !== reason))
              }
            >
              {t(label)}
            </Checkbox>
          ))}
        </div>
        <p>{other ? t('Details (required for Other)') : t('Details (optional)')}</p>
        <TextField
          multiline
          rows={3}
          maxLength={2000}
          aria-label={t('Report details')}
          placeholder={t('Anything that helps us review faster')}
          value={details}
          onChange={write}
        />
      </form>
      <ModalFooter>
        {error && (
          <p role="alert" className={styles.error}>
            {error}
          </p>
        )}
        <Button kind="ghost" onClick={onClose}>
          {t('Cancel')}
        </Button>
        <Button form={form} type="submit" kind="danger" disabled={!ready}>
          {phase === 'sending' ? t('Sending…') : t('Submit report')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
