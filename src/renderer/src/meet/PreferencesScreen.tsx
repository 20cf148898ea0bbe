import { type ReactNode, useEffect, useState } from 'react';
import { type Message, msg } from '#shared/i18n/message';
import type { UserPreferencesPatch } from '#shared/preferences';
import { Button } from '../components/Button';
import { userFacingError } from '../errors/userFacingError';
import { GuideScene, type Line } from '../guide/GuideScene';
import { AGE_OPTIONS } from '../guide/options';
import { ArtPicker, DynPicker, PickerActions, PillPicker } from '../guide/pickers';
import { useScene } from '../guide/useScene';
import { t as translate, useT } from '../i18n/lang';
import { kez } from '../link/kez';

const HINT_MS = 5000;

const SCRIPT = {
  welcome: msg('Welcome back! So you want to update your preferences!'),
  qDyn: msg(
    'First! What kind of people do you like having around? Pick as many as you want. Order matters.',
  ),
  qAge: msg(
    "Got it. Second! We AI can live for a very long time. Which age range best fits what you're looking for?",
  ),
  qArt: msg('I see! Finally, take a look at these portraits. Which one do you like the most?'),
  saved: msg("I've saved your preferences. Come back anytime!"),
} satisfies Record<string, Message>;
type LineKey = keyof typeof SCRIPT;

interface PreferencesScreenProps {
  /** The screen that opened it, and to which it returns. */
  next: 'settings' | 'awaken';
}

/** The guide asks again what kind of companion the user would like. */
export default function PreferencesScreen({ next }: PreferencesScreenProps) {
  const t = useT();
  const [answers, setAnswers] = useState<UserPreferencesPatch | null>(null);
  const [error, setError] = useState('');
  const [isSaving, setSaving] = useState(false);
  const leave = () => scene.leave({ kind: next });
  const scene = useScene<LineKey>({ opening: 'welcome', onGone: leave });
  const { line, say } = scene;

  useEffect(() => {
    kez.prefsGet().then(
      ({ profile }) => setAnswers(profile ?? {}),
      () => setAnswers({}),
    );
  }, []);

  const answer = (more: UserPreferencesPatch, then: LineKey) => {
    setAnswers({ ...answers, ...more });
    say(then);
  };
  const save = async (more: UserPreferencesPatch) => {
    if (isSaving) return;
    const { companion_age_range, companion_dynamics, art_style } = { ...answers, ...more };
    setAnswers({ ...answers, ...more });
    setError('');
    setSaving(true);
    try {
      await kez.prefsSave({
        companion_age_range,
        companion_dynamics: companion_dynamics ?? [],
        art_style,
      });
      say('saved');
    } catch (reason) {
      setError(userFacingError(reason, translate('Something went wrong.')));
    }
    setSaving(false);
  };

  const nextSteps: Partial<Record<LineKey, Line['onNext']>> = {
    welcome: () => say('qDyn'),
    saved: scene.walkOff,
  };
  const answersByLine: Partial<Record<LineKey, ReactNode>> = answers
    ? {
        qDyn: (
          <DynPicker
            initial={answers.companion_dynamics}
            onDone={(companion_dynamics) => answer({ companion_dynamics }, 'qAge')}
            onBack={() => say('welcome')}
          />
        ),
        qAge: (
          <PillPicker
            options={AGE_OPTIONS}
            selected={answers.companion_age_range ?? null}
            onPick={(companion_age_range) => answer({ companion_age_range }, 'qArt')}
            onBack={() => say('qDyn')}
          />
        ),
        qArt: error ? (
          <>
            <p role="alert">{error}</p>
            <PickerActions onBack={leave}>
              <Button kind="accent" size="lg" busy={isSaving} onClick={() => void save({})}>
                {t('Try again')}
              </Button>
            </PickerActions>
          </>
        ) : (
          <ArtPicker
            selected={answers.art_style ?? null}
            onPick={(art_style) => void save({ art_style })}
            onBack={() => say('qAge')}
          />
        ),
        saved: (
          <Button kind="accent" size="lg" onClick={scene.walkOff}>
            {t('See you')}
          </Button>
        ),
      }
    : {};
  return (
    <GuideScene
      guide={scene.guide}
      line={
        line && {
          text: t(SCRIPT[line]),
          onNext: nextSteps[line],
          hintAfterMs: nextSteps[line] && HINT_MS,
        }
      }
      answers={line && answersByLine[line]}
      isFading={scene.isFading}
      closeLabel={t('Leave')}
      onClose={leave}
    />
  );
}
