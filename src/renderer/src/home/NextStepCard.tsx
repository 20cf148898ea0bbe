import { useEffect } from 'react';
import type { HomeNextStep } from '#shared/nextStep';
import { useVoiceStore } from '../call/controller/voiceStore';
import { isInCall } from '../call/screens/callers';
import { Button } from '../components/Button';
import { CloseIcon } from '../components/icons';
import { PixelPortrait } from '../components/PixelPortrait';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { isGoingOn, usePlaying } from '../stores/playing';
import { wayTo } from '../stores/uiStore';
import styles from './NextStepCard.module.css';
import { chooseHomeNextStep, dismissNextStep, followNextSteps, useNextSteps } from './nextSteps';
import { actionForStep } from './stepAction';
import type { PartyMember } from './useParty';

const HOUR_MS = 3_600_000;
const NOBODY: readonly string[] = [];

/** Offers to continue something that the user and a companion have planned. */
export function NextStepCard({ party }: { party: PartyMember[] }) {
  const ids = party.map(({ companion }) => companion.id).join();
  useEffect(() => followNextSteps(ids.split(',').filter(Boolean)), [ids]);
  const plays = usePlaying((state) => state.plays);
  const onCall = useVoiceStore((state) => (isInCall(state) ? state.participants : NOBODY));
  const busy = new Set([...onCall, ...plays.filter(isGoingOn).map((play) => play.characterId)]);
  const free = party.filter(({ companion }) => !busy.has(companion.id));
  const step = useNextSteps((state) =>
    chooseHomeNextStep(
      free.map(({ companion }) => companion.id),
      state,
    ),
  );
  const member = party.find(({ companion }) => companion.id === step?.characterId);
  return step && member && <Card key={step.at} step={step} {...member} />;
}

function Card({ step, companion }: { step: HomeNextStep } & PartyMember) {
  const t = useT();
  const { id, name, portrait_image } = companion;
  const about = {
    character_id: id,
    source: step.source,
    age_hours: Math.max(0, Math.round(((Date.now() - step.at) / HOUR_MS) * 10) / 10),
    surface: step.surface ?? 'unknown',
    ...(step.game && { game: step.game }),
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each step
  useEffect(() => kez.track('home_next_step_shown', about), [step]);
  const action = actionForStep(step, name);
  const open = () => {
    kez.track('home_next_step_clicked', about);
    action.run();
  };
  const title = t('Up next with {name}', { name: toSentenceName(name) });
  return (
    <section className={styles.card} aria-label={title}>
      <PixelPortrait seed={id + name} portraitImage={portrait_image} size={48} round aria-hidden />
      <div className={styles.words}>
        <h2>{title}</h2>
        <p>{step.text}</p>
      </div>
      <Button kind="secondary" {...wayTo({ kind: 'chat', characterId: id })} onClick={open}>
        {action.label}
      </Button>
      <Button
        kind="quiet"
        icon={<CloseIcon size={16} />}
        aria-label={t('Dismiss')}
        onClick={() => dismissNextStep(step)}
      />
    </section>
  );
}

/** Capitalises a lower-case name for the start of a sentence. */
const toSentenceName = (name: string) =>
  /\p{Lu}/u.test(name) ? name : name.replace(/\p{Ll}/u, (letter) => letter.toUpperCase());
