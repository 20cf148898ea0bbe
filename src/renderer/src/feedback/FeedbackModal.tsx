import { useEffect, useId, useLayoutEffect, useRef, useState } from 'react';
import { type Message, msg } from '#shared/i18n/message';
import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { TextField } from '../components/TextField';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { keepDraft, useDraft } from '../stores/drafts';
import styles from './FeedbackModal.module.css';
import { FeedbackSent } from './FeedbackSent';
import { type KnownGame, matchKnownGame, type NamedGame } from './knownGame';
import { useSubmission } from './useSubmission';

const GAME_HINT_DEBOUNCE_MS = 350;

const FAILURES = {
  PROXY_RATE_LIMITED: msg('Daily feedback limit reached. Try again tomorrow.'),
  PROXY_NO_SESSION: msg('Sign in to submit feedback.'),
  unsent: msg(
    'Feedback could not be sent. Your message is still here. Check your connection and press Submit to try again.',
  ),
};

interface FeedbackModalProps {
  title?: Message;
  /** A text above the fields; empty for none. */
  framing?: Message | '';
  fieldLabel?: Message;
  placeholder?: Message;
  /** An additional text after sending. */
  doneNote?: Message;
  /** The form's name in analytics. */
  form?: 'suggest_game';
  /** The supported games, why one can't be played now, and a function that starts one. */
  known?: {
    games: readonly NamedGame[];
    lockOf?: (gameId: string) => string | null;
    onPlay: (game: KnownGame) => void;
  };
  onClose: () => void;
}

/** A form for feedback to the team. */
export function FeedbackModal({
  title = msg('Submit feedback'),
  framing = msg("Tell us anything you like or don't like! We read all comments within 24 hrs."),
  fieldLabel = msg('Feedback'),
  placeholder = msg('What should we improve?'),
  doneNote,
  form,
  known,
  onClose,
}: FeedbackModalProps) {
  const t = useT();
  const ids = { form: useId(), email: useId(), text: useId() };
  const draftKey = `feedback:${title}`;
  const text = useDraft<string>(draftKey) ?? '';
  const [email, setEmail] = useState('');
  const { phase, error, submit } = useSubmission(FAILURES);
  const hint = useGameHint(text, known?.games);

  const write = (draft: string) => keepDraft(draftKey, draft || null);
  const body = text.trim();

  async function send(): Promise<void> {
    const address = email.trim();
    const isSent = await submit(
      kez.feedbackSubmit({
        body,
        ...(address && { email: address }),
        ...(form && { form, gameHintShown: hint.wasShown() }),
      }),
    );
    if (isSent) write('');
  }

  if (phase === 'sent') {
    return (
      <FeedbackSent title={t('Feedback sent')} onClose={onClose}>
        <p>{t('Thank you. We read all comments within 24 hrs.')}</p>
        {doneNote && <p>{t(doneNote)}</p>}
      </FeedbackSent>
    );
  }
  return (
    <ModalShell width={440} title={t(title)} scrimClose onClose={onClose}>
      {framing && <p className={styles.words}>{t(framing)}</p>}
      <form
        id={ids.form}
        className={styles.form}
        onSubmit={(event) => {
          event.preventDefault();
          if (body && phase === 'writing') void send();
        }}
      >
        <label htmlFor={ids.email}>{t('Email (optional, if you want an answer)')}</label>
        <TextField
          id={ids.email}
          type="email"
          placeholder="you@example.com"
          maxLength={320}
          value={email}
          onChange={setEmail}
        />
        <label htmlFor={ids.text}>{t(fieldLabel)}</label>
        <TextField
          multiline
          autoFocus
          id={ids.text}
          rows={5}
          maxLength={4000}
          placeholder={t(placeholder)}
          value={text}
          onChange={write}
        />
      </form>
      {known && hint.game && (
        <GameHint game={hint.game} lock={known.lockOf?.(hint.game.gameId)} onPlay={known.onPlay} />
      )}
      {error && (
        <p className={styles.error} role="alert">
          {error}
        </p>
      )}
      <ModalFooter>
        <Button kind="quiet" onClick={onClose}>
          {t('Cancel')}
        </Button>
        <Button
          kind="accent"
          type="submit"
          form={ids.form}
          disabled={!body}
          busy={phase === 'sending'}
        >
          {phase === 'sending' ? t('Sending…') : t('Submit')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}

/** Returns the supported game that the text names, after a pause in typing. */
function useGameHint(text: string, games?: readonly NamedGame[]) {
  const [settled, setSettled] = useState(text);
  const shown = useRef(new Set<string>());
  useEffect(() => {
    const timer = setTimeout(setSettled, GAME_HINT_DEBOUNCE_MS, text);
    return () => clearTimeout(timer);
  }, [text]);

  const game = games ? matchKnownGame(settled, games) : null;
  const id = game?.gameId;
  // Track it before the user can react to the hint.
  useLayoutEffect(() => {
    if (!id || shown.current.has(id)) return;
    shown.current.add(id);
    kez.track('suggest_game_hint_shown', { game: id });
  }, [id]);
  return { game, wasShown: () => shown.current.size > 0 };
}

interface GameHintProps {
  game: KnownGame;
  lock?: string | null;
  onPlay: (game: KnownGame) => void;
}

function GameHint({ game, lock, onPlay }: GameHintProps) {
  const t = useT();
  const name = t(game.name as Message);
  const play = () => {
    const has_query = game.query !== undefined;
    kez.track('suggest_game_hint_clicked', { game: game.gameId, has_query });
    onPlay(game);
  };
  return lock ? (
    <div className={styles.hint} role="status">
      {lock}
    </div>
  ) : (
    <div className={styles.hint} role="status">
      <span>{t('{game} already works in Kez', { game: name })}</span>
      <Button kind="secondary" size="sm" onClick={play}>
        {t('Play {game}', { game: name })}
      </Button>
    </div>
  );
}
