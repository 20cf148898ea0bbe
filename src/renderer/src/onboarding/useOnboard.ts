import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { CompanionGender } from '#shared/creation';
import { FIRST_RUN_DRAFT } from '#shared/drafts';
import type { UserPreferencesPatch } from '#shared/preferences';
import type { AuthSubStep } from '../account/AuthPanel';
import { acceptTerms } from '../account/acceptTerms';
import { isProfileSetUp, nameFromAccount, readProfileSetUp } from '../account/profileSetUp';
import { useHasArrived } from '../account/useHasArrived';
import { userFacingError } from '../errors/userFacingError';
import { whenVisible } from '../guide/transitionGate';
import { useGuide } from '../guide/useGuide';
import { t } from '../i18n/lang';
import { kez } from '../link/kez';
import { refreshTosStatus, useAuthStore, useUser } from '../stores/authStore';
import { useDataStore } from '../stores/dataStore';
import { draftOf, keepDraft } from '../stores/drafts';
import type { LocalStep } from './LocalSetupPanel';
import { routeAfterAuth, type SignInIntent } from './routing';
import { type LineKey, SCRIPT } from './script';
import { type OwnModel, setUpProfile } from './setUp';
import type { OnboardStep } from './stepTracker';
import { useFunnel } from './useFunnel';

const GROUND_AFTER_MS = 350;
const WELCOME_MS = 2400;
const FADE_MS = 950;

type Mode = 'new' | 'returning';
type ComeBackLine = 'noAccount' | 'notSetUp' | 'noProfile';

export type Phase =
  | { kind: 'intro' | 'local-setup' | 'setup' | 'return' | 'welcome-existing' | 'fade' }
  | { kind: 'line'; id: LineKey }
  /** The guide comes back to say this line. */
  | { kind: 'no-account'; id: ComeBackLine }
  | { kind: 'walkoff' | 'auth'; mode: Mode };

/** The result of a first run. */
export interface Welcome {
  /** The user is new and gets the tour. */
  tutorial: boolean;
  /** The companion who was created. */
  characterId: string | null;
}

interface Answers {
  preferences: UserPreferencesPatch;
  gender: CompanionGender;
  /** The user doesn't want a companion yet. */
  skipsCreation: boolean;
}

const UNANSWERED: Answers = {
  preferences: { companion_dynamics: [], companion_age_range: null, art_style: null },
  gender: 'other',
  skipsCreation: false,
};

/** An unfinished first run. It is kept as a draft, so that the next start continues it. */
interface Progress {
  name: string;
  answers: Answers;
  /** The guide's last line. */
  line: LineKey;
  /** The account that the user has signed in to since. Set by the main process. */
  account?: string;
}

interface OnboardOptions {
  /** Only asks a returning user to sign in. */
  signin: boolean;
  onStartFresh: () => void;
  /** Called if a user who knows the introduction continues without an account. */
  onSkipIntroduction: () => void;
  onComplete: (welcome: Welcome) => void;
}

/** Controls the order of the first run, and keeps the user's answers. */
export function useOnboard(options: OnboardOptions) {
  const { signin, onStartFresh, onSkipIntroduction, onComplete } = options;
  const [phase, setPhase] = useState<Phase>(
    signin ? { kind: 'auth', mode: 'returning' } : { kind: 'intro' },
  );
  const [left, setLeft] = useState(() => (signin ? null : draftOf<Progress>(FIRST_RUN_DRAFT)));
  const firstLine = useRef(left ? lineToResume(left.line) : 'hey');
  const [name, setName] = useState(left?.name ?? '');
  const { answers, resetAnswers, ...changeAnswers } = useAnswers(left?.answers);
  const [isReturning, setReturning] = useState(signin);
  const [ownModel, setOwnModel] = useState<OwnModel | null>(null);
  const [setupError, setSetupError] = useState('');
  const [companionId, setCompanionId] = useState<string | null>(null);
  const [authStep, setAuthStep] = useState<AuthSubStep>('form');
  const [localStep, setLocalStep] = useState<LocalStep>('key');
  const intent = useRef<SignInIntent>(null);
  const hasEnded = useRef(false);
  /** The user has heard that the account they signed in to isn't set up. */
  const knowsNotSetUp = useRef(false);

  const terms = useTerms();
  const funnel = useFunnel({
    isFirstRun: !signin,
    step: stepOf(phase, {
      needsTos: terms.areDue || terms.areAgreed,
      auth: authStep,
      local: localStep,
      hasFailed: setupError !== '',
    }),
    path: isReturning ? 'returning' : phase.kind === 'local-setup' || ownModel ? 'byok' : 'new',
    skipsCreation: answers.skipsCreation,
  });

  const say = (id: LineKey) => setPhase({ kind: 'line', id });
  const guide = useGuide({
    isDue: phase.kind === 'intro',
    onArrived() {
      if (phase.kind === 'intro') say(firstLine.current);
      if (phase.kind === 'return') say('ready');
      if (phase.kind === 'no-account') say(phase.id);
    },
    onGone() {
      if (phase.kind === 'walkoff') setPhase({ kind: 'auth', mode: phase.mode });
    },
    onMotion: funnel.noteMotion,
  });

  useFirstArrival(!signin, guide.come);

  const line = phase.kind === 'line' && phase.id !== 'ready' ? phase.id : null;
  useEffect(() => {
    if (line) keepDraft(FIRST_RUN_DRAFT, name ? { ...left, name, answers, line } : null);
  }, [left, name, answers, line]);

  /** Forgets answers that may be another user's. */
  function forget(): void {
    setLeft(null);
    setName('');
    resetAnswers();
  }

  function complete(welcome: Welcome): void {
    if (hasEnded.current) return;
    hasEnded.current = true;
    funnel.finish();
    setPhase({ kind: 'fade' });
    setTimeout(onComplete, FADE_MS, welcome);
  }

  function completeReturning(): void {
    funnel.complete('returning');
    complete({ tutorial: false, characterId: null });
  }

  function resumeAsNew(id: ComeBackLine): void {
    if (signin) {
      onStartFresh();
      return;
    }
    knowsNotSetUp.current = id !== 'noProfile';
    setReturning(false);
    setPhase({ kind: 'no-account', id });
    guide.come();
  }

  const user = useUser();
  const route = useEffectEvent((mode: Mode, isSetUp: boolean | null) => {
    const to = routeAfterAuth(mode, isSetUp, user?.createdAt ?? '', intent.current);
    if (to === 'complete-returning') completeReturning();
    if (to === 'no-account') resumeAsNew('noAccount');
    if (to === 'not-set-up') resumeAsNew('notSetUp');
    if (to === 'welcome-existing') setPhase({ kind: 'welcome-existing' });
    if (to !== 'setup') return;
    const isAnotherUsers = left?.account && left.account !== useDataStore.getState().scope;
    if (!isAnotherUsers) return void setUp(null);
    forget();
    resumeAsNew('notSetUp');
  });
  const mode = phase.kind === 'auth' ? phase.mode : null;
  useEffect(() => {
    if (!mode || !terms.areSettled) return;
    let isOutdated = false;
    void readProfileSetUp().then((isSetUp) => isOutdated || route(mode, isSetUp));
    return () => {
      isOutdated = true;
    };
  }, [mode, terms.areSettled]);

  async function setUp(model: OwnModel | null): Promise<void> {
    const { preferences, gender, skipsCreation } = answers;
    setOwnModel(model);
    setSetupError('');
    setPhase({ kind: 'setup' });
    try {
      const found = await setUpProfile({
        name: name.trim(),
        wish: skipsCreation ? null : { preferences, gender },
        ownModel: model,
        onKnown() {
          keepDraft(FIRST_RUN_DRAFT, null);
          funnel.complete(model ? 'byok' : skipsCreation ? 'skip' : 'new');
        },
      });
      setCompanionId(found);
      setPhase({ kind: 'return' });
      guide.come();
    } catch (error) {
      setSetupError(userFacingError(error, t('Something went wrong.')));
    }
  }

  const welcomeBack = useEffectEvent(async () => {
    const wait = new Promise((resolve) => setTimeout(resolve, WELCOME_MS));
    // Answers from an earlier start may be another user's.
    if (!left && !answers.skipsCreation) await kez.prefsSave(answers.preferences).catch(() => {});
    await wait;
    funnel.complete('existing');
    complete({ tutorial: false, characterId: null });
  });
  useEffect(() => {
    if (phase.kind === 'welcome-existing') void welcomeBack();
  }, [phase.kind]);

  return {
    phase,
    guide,
    name,
    setName,
    answers,
    hasCompanion: companionId !== null,
    hasDoubtfulModel: ownModel?.doubt !== undefined,
    setupError,
    say,
    mark: funnel.mark,
    needsTos: terms.areDue,
    agreeToTerms: terms.agree,
    setAuthStep,
    setLocalStep,
    setUp,
    retrySetup() {
      funnel.mark('complete');
      void setUp(ownModel);
    },
    setIntent: (how: NonNullable<SignInIntent>) => {
      intent.current = how;
    },
    ...changeAnswers,

    /** Lets a user sign in who says that they have an account. */
    claimAccount() {
      forget();
      if (!user) {
        setReturning(true);
        say('welcomeBack');
      } else if (knowsNotSetUp.current) {
        // The user means another account. Signing out opens the form for it.
        void kez.signOut();
      } else {
        knowsNotSetUp.current = true;
        say('notSetUp');
      }
    },
    walkOff(mode: Mode) {
      setPhase({ kind: 'walkoff', mode });
      guide.leave();
    },
    /** Starts over, for a user who isn't returning after all. */
    startFresh() {
      if (signin) {
        // The answers may be those of the user who has signed out.
        keepDraft(FIRST_RUN_DRAFT, null);
        return onStartFresh();
      }
      setReturning(false);
      firstLine.current = 'hey';
      setPhase({ kind: 'intro' });
      guide.come();
    },
    /** Continues without an account. */
    async goLocal(mode: Mode) {
      if (mode === 'new') setPhase({ kind: 'local-setup' });
      else if ((await isProfileSetUp()) !== false) completeReturning();
      else if (await nameFromAccount()) onSkipIntroduction();
      else resumeAsNew('noProfile');
    },
    leaveLocalSetup: () => setPhase({ kind: 'auth', mode: 'new' }),
    finish: () => complete({ tutorial: true, characterId: companionId }),
  };
}

export type Onboarding = ReturnType<typeof useOnboard>;

/** Returns where an unfinished first run continues. Some questions are asked only once. */
const lineToResume = (line: LineKey): LineKey =>
  SCRIPT[line].step === 'attribution' ? 'job' : line;

/** Keeps what the user has answered, with functions that change it. */
function useAnswers(initial = UNANSWERED) {
  const [answers, setAnswers] = useState(initial);
  return {
    answers,
    answer: (preferences: UserPreferencesPatch) =>
      setAnswers((now) => ({ ...now, preferences: { ...now.preferences, ...preferences } })),
    chooseGender: (gender: CompanionGender) => setAnswers((now) => ({ ...now, gender })),
    resetAnswers: () => setAnswers(UNANSWERED),
    skipCreation: () => setAnswers((now) => ({ ...now, skipsCreation: true })),
  };
}

/** Lets the guide come a moment after the window appears. */
function useFirstArrival(isDue: boolean, onArrival: () => void): void {
  const come = useEffectEvent(onArrival);
  useEffect(() => {
    if (!isDue) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const stop = whenVisible(() => {
      timer = setTimeout(come, GROUND_AFTER_MS);
    });
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, [isDue]);
}

/** Handles the terms of a signed-in account. If they can't be checked, none are due. */
function useTerms() {
  const { tosAccepted, tosCheckFailed } = useAuthStore();
  const hasArrived = useHasArrived();
  const [areAgreed, setAgreed] = useState(false);
  return {
    areAgreed,
    areDue: hasArrived && tosAccepted === false && !areAgreed,
    areSettled: hasArrived && (tosAccepted === true || tosCheckFailed || areAgreed),
    async agree() {
      await acceptTerms().catch(() => {});
      setAgreed(true);
      // If the acceptance couldn't be saved, the user is asked again at home.
      void refreshTosStatus();
    },
  };
}

interface SubSteps {
  needsTos: boolean;
  auth: AuthSubStep;
  local: LocalStep;
  hasFailed: boolean;
}

/** Returns the tracked step of a phase; `null` between two steps. */
function stepOf(phase: Phase, { needsTos, auth, local, hasFailed }: SubSteps): OnboardStep | null {
  switch (phase.kind) {
    case 'intro':
      return 'intro';
    case 'line':
      return SCRIPT[phase.id].step;
    case 'auth':
      return needsTos ? 'auth_tos' : `auth_${auth}`;
    case 'local-setup':
      return `local_${local}`;
    case 'setup':
      return hasFailed ? 'setup_error' : 'setup';
    case 'welcome-existing':
      return 'welcome_existing';
    default:
      return null;
  }
}
