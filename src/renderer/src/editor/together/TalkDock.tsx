import { type FormEvent, type KeyboardEvent, useState } from 'react';
import { useVoiceStore } from '../../call/controller/voiceStore';
import { CallControls } from '../../call/screens/CallControls';
import { sendLine, useChat, useChatStore } from '../../chat/chatStore';
import { Button } from '../../components/Button';
import { FloatBar } from '../../components/FloatBar';
import { CloseIcon, PhoneIcon, SendIcon } from '../../components/icons';
import { useT } from '../../i18n/lang';
import { NothingIcon, UndoIcon } from '../../room/icons';
import { keepDraft, useDraft } from '../../stores/drafts';
import { sessionTracker, trackRoomEvent } from '../analytics/session';
import { useRoom } from '../editorStore';
import { usePanelSide } from '../stage/usePanelSide';
import { CallCompanion } from './CallCompanion';
import styles from './TalkDock.module.css';
import { dismissIdea, tryIdea, undoCompanionEdit, useTogetherStore } from './togetherStore';

const TALK_MAX = 500;

interface Her {
  characterId: string;
  name: string;
}

interface TalkProps extends Her {
  /** Sends the current room, so that she knows it. */
  beforeTalk: () => void;
}

/** A field in the corner to talk to the companion about the room, or the controls of a call. */
export function TalkDock({ characterId, name, beforeTalk }: TalkProps) {
  const t = useT();
  const side = usePanelSide() === 'right' ? 'left' : 'right';
  const isOnCall = useVoiceStore(
    ({ participants, status }) =>
      participants.includes(characterId) && status !== 'idle' && status !== 'error',
  );
  return (
    <div className={styles.dock} data-side={side}>
      <Chips name={name} />
      {isOnCall ? (
        <FloatBar size="md" aria-label={t('On a call with {name}', { name })}>
          <strong className={styles.live}>{name}</strong>
          <CallControls size="sm" />
        </FloatBar>
      ) : (
        <TalkBox characterId={characterId} name={name} beforeTalk={beforeTalk} />
      )}
    </div>
  );
}

function Chips({ name }: { name: string }) {
  const t = useT();
  const { state } = useRoom();
  const hasIdea = useTogetherStore(({ idea }) => idea !== null);
  const isCompanionEdit = useTogetherStore(({ companionEdit }) => companionEdit?.room === state);
  return (
    <>
      {hasIdea && (
        <div className={styles.chip} data-hers>
          <Button kind="quiet" icon={<NothingIcon size={16} />} onClick={tryIdea}>
            {t("Try {name}'s idea", { name })}
          </Button>
          <Button
            kind="quiet"
            icon={<CloseIcon size={14} />}
            aria-label={t('Dismiss')}
            onClick={dismissIdea}
          />
        </div>
      )}
      {isCompanionEdit && (
        <div className={styles.chip}>
          <Button kind="quiet" icon={<UndoIcon size={16} />} onClick={undoCompanionEdit}>
            {t("Undo {name}'s changes", { name })}
          </Button>
        </div>
      )}
    </>
  );
}

function TalkBox({ characterId, name, beforeTalk }: TalkProps) {
  const t = useT();
  const draftKey = `${characterId}:talk`;
  const draft = useDraft<string>(draftKey) ?? '';
  const write = (text: string) => keepDraft(draftKey, text || null);
  const [isCalling, setCalling] = useState(false);
  const isAwaited = useChat(characterId, ({ doing }) => doing !== null);
  const text = draft.trim().slice(0, TALK_MAX);

  async function talk(event: FormEvent) {
    event.preventDefault();
    if (!text || isAwaited) return;
    write('');
    sessionTracker()?.count('talk_messages');
    beforeTalk();
    await sendLine(characterId, text);
    const last = useChatStore.getState().chats[characterId]?.messages.at(-1);
    trackRoomEvent('kezlink_editor_talk', {
      outcome: last?.local === 'failure' ? 'error' : 'sent',
    });
  }
  const leave = ({ key, currentTarget }: KeyboardEvent<HTMLInputElement>) => {
    if (key === 'Escape') currentTarget.blur();
  };
  return (
    <form className={styles.talk} onSubmit={talk}>
      <input
        value={draft}
        maxLength={TALK_MAX}
        placeholder={t('Say something to {name}…', { name })}
        aria-label={t('Say something to {name}…', { name })}
        onChange={(event) => write(event.target.value)}
        onKeyDown={leave}
      />
      <Button
        kind="quiet"
        icon={<PhoneIcon size={17} />}
        aria-label={t('Call {name}', { name })}
        disabled={isCalling}
        onClick={() => setCalling(true)}
      />
      <Button
        kind="quiet"
        type="submit"
        icon={<SendIcon size={17} />}
        aria-label={t('Send')}
        disabled={!text || isAwaited}
      />
      {isCalling && (
        <CallCompanion characterId={characterId} name={name} onDone={() => setCalling(false)} />
      )}
    </form>
  );
}
