import { CHAT_TEXT_MAX } from '#shared/limits';
import { isOnCall, useVoiceStore, writeOnCall } from '../call/controller/voiceStore';
import { useCallers } from '../call/screens/callers';
import { Button } from '../components/Button';
import { SendIcon } from '../components/icons';
import { TextField } from '../components/TextField';
import { useT } from '../i18n/lang';
import styles from './CallField.module.css';
import { useChatDraft, writeDraft } from './drafts';

/** A text field for everybody on the call. It shares its draft with the companion's chat. */
export function CallField({ characterId }: { characterId: string }) {
  const t = useT();
  const callers = useCallers(useVoiceStore((state) => state.participants));
  const { text } = useChatDraft(characterId);
  const [first] = callers;
  if (!first) return null;
  const recipient = callers.length > 1 ? t('everybody') : first.name;

  const line = text.trim();
  // The chat's field lets a draft grow longer.
  const isTooLong = line.length > CHAT_TEXT_MAX;

  const send = () => {
    // Until the call's code has loaded, the line stays in the field.
    if (!line || isTooLong || !isOnCall(first.id)) return;
    writeDraft(characterId, { text: '' });
    void writeOnCall({ text: line });
  };
  return (
    <div className={styles.field} data-talk="">
      <TextField
        value={text}
        maxLength={CHAT_TEXT_MAX}
        aria-invalid={isTooLong || undefined}
        placeholder={t('Message {name}…', { name: recipient })}
        aria-label={t('Message {name}', { name: recipient })}
        onChange={(text) => writeDraft(characterId, { text })}
        onEnter={send}
      />
      {line && (
        <Button
          size="sm"
          disabled={isTooLong}
          icon={<SendIcon size={14} />}
          aria-label={t('Send')}
          onClick={send}
        />
      )}
    </div>
  );
}
