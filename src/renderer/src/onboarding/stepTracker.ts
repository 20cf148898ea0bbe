/** What the first run shows, in the order in which most people see it. */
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

interface Host {
  track: (event: string, props: Props) => void;
  /** How the run goes: asked anew for each event. */
  context: () => { path: 'new' | 'returning' | 'byok'; skipped_creation: boolean };
}

const indexOf = (step: OnboardStep) => ONBOARD_STEPS.indexOf(step);

/** Tells analytics which steps are seen, how they are left, and where somebody gives up. */
export class StepTracker {
  private readonly began = Date.now();
  private open: { step: OnboardStep; since: number; marked?: string; more: Props } | undefined;
  private viewed = 0;
  private ended = false;

  constructor(private readonly host: Host) {}

  get stepsViewed(): number {
    return this.viewed;
  }

  get msInOnboarding(): number {
    return Math.max(0, Date.now() - this.began);
  }

  /** Says how the step of now is about to be left. */
  mark(action: 'skip' | 'complete'): void {
    if (this.open) this.open.marked = action;
  }

  /** Adds to what is told of the step of now when it ends. */
  annotate(more: Props): void {
    if (!this.ended && this.open) Object.assign(this.open.more, more);
  }

  /** Another step shows. Between two, with none, the last one goes on. */
  enter(step: OnboardStep | null): void {
    if (this.ended || !step || step === this.open?.step) return;
    const isBack = this.open && indexOf(step) < indexOf(this.open.step);
    this.close(isBack ? 'back' : 'complete');
    this.open = { step, since: Date.now(), more: {} };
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
      this.track('onboarding_abandoned', { ...this.where(), ...run, ...this.open.more });
    }
    this.ended = true;
  }

  private close(action: string): void {
    if (!this.open) return;
    const { marked, more } = this.open;
    this.track('onboarding_step', { ...this.where(), action: marked ?? action, ...more });
  }

  private where(): Props {
    if (!this.open) return {};
    const { step, since } = this.open;
    return { step, index: indexOf(step), ms_in_step: Math.max(0, Date.now() - since) };
  }

  private track(event: string, props: Props): void {
    try {
      this.host.track(event, { ...props, ...this.host.context() });
    } catch {
      // Nobody's first run ends because of a count.
    }
  }
}
