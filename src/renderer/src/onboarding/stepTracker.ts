/** The steps of the first run, in the usual order. */
export const ONBOARD_STEPS = [
  'intro',
  'hey',
  'run_place',
  'are_you_new',
  'welcome_back',
  'name',
  'name_ack',
  'attribution',
  'job',
  'skip_confirm',
  'five_qs',
  'q_dynamics',
  'q_age',
  'q_art',
  'q_gender',
  'all_done',
  'dots',
  'ahh',
  'skipped_third',
  'auth_form',
  'auth_code',
  'auth_oauth_wait',
  'auth_region_blocked',
  'auth_tos',
  'no_account',
  'no_profile',
  'local_key',
  'local_model',
  'local_stt',
  'local_tts',
  'setup',
  'setup_error',
  'welcome_existing',
  'ready',
] as const;
export type OnboardStep = (typeof ONBOARD_STEPS)[number];

type Props = Record<string, string | number | boolean | null>;

interface TrackerOptions {
  track: (event: string, props: Props) => void;
  /** Returns the current state of the run, for each event. */
  context: () => { path: 'new' | 'returning' | 'byok'; skipped_creation: boolean };
}

const indexOf = (step: OnboardStep) => ONBOARD_STEPS.indexOf(step);

/** Tracks which steps are seen, how they end, and where users give up. */
export class StepTracker {
  private readonly began = Date.now();
  private open: { step: OnboardStep; since: number; marked?: string; props: Props } | undefined;
  private viewed = 0;
  private ended = false;

  constructor(private readonly options: TrackerOptions) {}

  get stepsViewed(): number {
    return this.viewed;
  }

  get msInOnboarding(): number {
    return Math.max(0, Date.now() - this.began);
  }

  /** Sets how the current step will end. */
  mark(action: 'skip' | 'complete'): void {
    if (this.open) this.open.marked = action;
  }

  /** Adds properties to the events at the end of the current step. */
  annotate(props: Props): void {
    if (!this.ended && this.open) Object.assign(this.open.props, props);
  }

  /** Starts a step. With `null`, the last one continues. */
  enter(step: OnboardStep | null): void {
    if (this.ended || !step || step === this.open?.step) return;
    const isBack = this.open && indexOf(step) < indexOf(this.open.step);
    this.close(isBack ? 'back' : 'complete');
    this.open = { step, since: Date.now(), props: {} };
    this.viewed++;
    this.track('onboarding_step', { ...this.where(), action: 'view', ms_in_step: 0 });
  }

  finish(): void {
    if (!this.ended) this.close('complete');
    this.ended = true;
  }

  abandon(trigger: 'left_view'): void {
    if (!this.ended && this.open) {
      const { msInOnboarding: ms_in_onboarding, stepsViewed: steps_viewed } = this;
      const run = { ms_in_onboarding, steps_viewed, trigger };
      this.track('onboarding_abandoned', { ...this.where(), ...run, ...this.open.props });
    }
    this.ended = true;
  }

  private close(action: string): void {
    if (!this.open) return;
    const { marked, props } = this.open;
    this.track('onboarding_step', { ...this.where(), action: marked ?? action, ...props });
  }

  private where(): Props {
    if (!this.open) return {};
    const { step, since } = this.open;
    return { step, index: indexOf(step), ms_in_step: Math.max(0, Date.now() - since) };
  }

  private track(event: string, props: Props): void {
    try {
      this.options.track(event, { ...props, ...this.options.context() });
    } catch {
      // A tracking error must not interrupt the first run.
    }
  }
}
