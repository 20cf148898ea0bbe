import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { CompanionGender } from '#shared/creation';
import { type Message, msg } from '#shared/i18n/message';
import { MAX_COMPANION_SLOTS } from '#shared/limits';
import type { PrefQuestion, UserPreferencesPatch } from '#shared/preferences';
import { GuideScene, type Line } from '../guide/GuideScene';
import { AGE_OPTIONS, GENDER_OPTIONS } from '../guide/options';
import { ArtPicker, DynPicker, Pill, PillPicker, Pills } from '../guide/pickers';
import { useScene } from '../guide/useScene';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useHomeCompanions } from '../stores/party';
import { useUiStore } from '../stores/uiStore';
import { CastingPanel } from './CastingPanel';
import { useUniqueCasting } from './useUniqueCasting';

/** By the number of the user's companions. */
const READY_LINES = [
  msg('So! Are you ready to meet your first companion?'),
  msg('So! Are you ready to meet your second companion?'),
  msg('So! Are you ready to meet your third companion?'),
  msg('So! Are you ready to meet your final companion?'),
];

const SCRIPT = {
  ready: READY_LINES[0] as Message,
  needQs: msg('Before that, I need your help with a few questions!'),
  companion_age_range: msg(
    "We AI can live for a very long time. Which age range best fits what you're looking for?",
  ),
  companion_dynamics: msg(
    'What kind of people do you like having around? Pick as many as you want. Order matters.',
  ),
  art_style: msg('Take a look at these portraits. Which one do you like the most?'),
  which: msg(
    'I have three companions who are ready to be awakened! Which one would you like to meet?',
  ),
  gotIt: msg('Got it. Let me go get them!'),
};
type LineKey = keyof typeof SCRIPT;

/** How long the guide waits before she continues by herself. */
const AUTO_ADVANCE_MS = { needQs: 900, gotIt: 1100 };

/** The guide asks what kind of companion the user would like, and creates her. */
export default function MeetScreen() {
  const t = useT();
  const [isCasting, setCasting] = useState(false);
  const [gender, setGender] = useState<CompanionGender | null>(null);
  const casting = useUniqueCasting(gender);
  const scene = useScene<LineKey>({ opening: 'ready', onGone: () => setCasting(true) });
  const { line, say, leave } = scene;
  const questions = useQuestions();
  const home = useHomeCompanions().length;

  const { characterId } = casting;
  const reveal = useEffectEvent((characterId: string) =>
    useUiStore.getState().navigate({ kind: 'unique-reveal', characterId }),
  );
  useEffect(() => {
    if (isCasting && characterId) reveal(characterId);
  }, [isCasting, characterId]);

  const begin = () => say(questions.missing.length > 0 ? 'needQs' : 'which');
  const answer = async (question: PrefQuestion, value: UserPreferencesPatch) => {
    const next = await questions.answer(question, value);
    say(next ?? 'which');
  };
  const backFrom = (question: PrefQuestion) => () => say(questions.before(question) ?? 'ready');

  const next: Partial<Record<LineKey, () => void>> = {
    ready: begin,
    needQs: () => say(questions.missing[0] ?? 'which'),
    gotIt: scene.walkOff,
  };
  const answers: Partial<Record<LineKey, ReactNode>> = {
    ready: (
      <Pills>
        <Pill onClick={begin}>{t("I'm ready")}</Pill>
        <Pill onClick={() => leave({ kind: 'awaken' })}>{t('Not yet')}</Pill>
      </Pills>
    ),
    companion_age_range: (
      <PillPicker
        options={AGE_OPTIONS}
        onPick={(companion_age_range) =>
          void answer('companion_age_range', { companion_age_range })
        }
        onBack={backFrom('companion_age_range')}
      />
    ),
    companion_dynamics: (
      <DynPicker
        onDone={(companion_dynamics) => void answer('companion_dynamics', { companion_dynamics })}
        onBack={backFrom('companion_dynamics')}
      />
    ),
    art_style: (
      <ArtPicker
        onPick={(art_style) => void answer('art_style', { art_style })}
        onBack={backFrom('art_style')}
      />
    ),
    which: (
      <PillPicker
        options={GENDER_OPTIONS}
        onPick={(gender) => {
          setGender(gender);
          say('gotIt');
        }}
        onBack={() => say('ready')}
      />
    ),
  };
  const autoAdvanceMs = line === 'needQs' || line === 'gotIt' ? AUTO_ADVANCE_MS[line] : null;
  const lineWithNext: Line | null = line && {
    text: t(line === 'ready' ? readyLine(home) : SCRIPT[line]),
    onNext: next[line],
    staysOnClick: autoAdvanceMs === null,
    autoAdvance:
      autoAdvanceMs === null ? undefined : { afterMs: autoAdvanceMs, to: () => next[line]?.() },
  };
  return (
    <GuideScene
      guide={scene.guide}
      line={lineWithNext}
      answers={line && answers[line]}
      isFading={scene.isFading}
      closeLabel={t('Leave')}
      // Can't be closed once a companion is being created.
      onClose={gender ? undefined : () => leave({ kind: 'awaken' })}
    >
      {isCasting && <CastingPanel casting={casting} onBack={() => leave({ kind: 'home' })} />}
    </GuideScene>
  );
}

const readyLine = (companions: number): Message =>
  READY_LINES[Math.min(companions, MAX_COMPANION_SLOTS - 1)] ?? SCRIPT.ready;

/** Returns the questions about the user's preferences that are still unanswered. */
function useQuestions() {
  const [missing, setMissing] = useState<PrefQuestion[]>([]);
  const answers = useRef<UserPreferencesPatch>({});
  const saving = useRef<Promise<void>>(undefined);
  useEffect(() => {
    // If the preferences can't be loaded, ask nothing.
    kez.prefsGet().then(
      ({ missing }) => setMissing(missing),
      () => {},
    );
  }, []);
  return {
    missing,
    before: (question: PrefQuestion) => missing[missing.indexOf(question) - 1],
    /** Returns the next question. After the last one, saves all answers. */
    async answer(question: PrefQuestion, value: UserPreferencesPatch) {
      answers.current = { ...answers.current, ...value };
      const next = missing[missing.indexOf(question) + 1];
      if (next) return next;
      saving.current ??= kez
        .prefsSave(answers.current)
        // If saving fails, the questions are asked again another time.
        .then(
          () => setMissing([]),
          () => {},
        )
        .finally(() => {
          saving.current = undefined;
        });
      await saving.current;
    },
  };
}
