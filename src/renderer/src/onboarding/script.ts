import { type Message, msg } from '#shared/i18n/message';
import type { OnboardStep } from './stepTracker';

interface Scripted {
  text: Message;
  step: OnboardStep;
  /** Needs an answer, so a click elsewhere doesn't continue. */
  asks?: true;
  /** After this time, a hint explains how to continue. */
  hintAfterMs?: number;
}

const HINT_MS = 5000;

/** All lines of the guide in the first run. */
export const SCRIPT = {
  hey: { text: msg("Hey. I'm Juk!"), step: 'hey', hintAfterMs: 250 },
  runPlace: {
    text: msg('I run this place. The Kez terminal, I mean.'),
    step: 'run_place',
    hintAfterMs: HINT_MS,
  },
  newQ: { text: msg('Hmmmm... Are you new here?'), step: 'are_you_new', asks: true },
  welcomeBack: {
    text: msg("Ah, welcome back. I'm not needed here then. Back to gaming I go!"),
    step: 'welcome_back',
    hintAfterMs: HINT_MS,
  },
  noAccount: {
    text: msg("Wait, that login has no account yet. So you ARE new here! Let's try that again."),
    step: 'no_account',
    hintAfterMs: HINT_MS,
  },
  notSetUp: {
    text: msg("Wait, your account isn't set up yet. Let's do that first!"),
    step: 'no_account',
    hintAfterMs: HINT_MS,
  },
  noProfile: {
    text: msg("Wait, Kez hasn't been set up on this computer yet. Let's do that first!"),
    step: 'no_profile',
    hintAfterMs: HINT_MS,
  },
  nameQ: { text: msg("So! My name's Juk. What do I call you?"), step: 'name', asks: true },
  iSee: { text: msg('I see I see... {name}!'), step: 'name_ack', hintAfterMs: HINT_MS },
  heardQ: {
    text: msg('Quick one before we start. Where did you hear about Kez?'),
    step: 'attribution',
    asks: true,
  },
  heardAi: { text: msg('Ooh, another AI! Which one?'), step: 'attribution', asks: true },
  heardGoogle: { text: msg('Nice! What did you search for?'), step: 'attribution', asks: true },
  job: {
    text: msg('So, {name}, my job here is to help you meet other AI companions from my world.'),
    step: 'job',
    asks: true,
  },
  skipConfirm: {
    text: msg('Aww, really? I was going to find a companion just for you. You wanna skip it?'),
    step: 'skip_confirm',
    asks: true,
  },
  fiveQs: {
    text: msg(
      'The terminal says I need five quick answers from you. It uses them to pick who you meet first, so be honest with me okay?',
    ),
    step: 'five_qs',
    hintAfterMs: HINT_MS,
  },
  qDyn: {
    text: msg(
      'First! What kind of people do you like having around? Pick as many as you want. Order matters.',
    ),
    step: 'q_dynamics',
    asks: true,
  },
  qAge: {
    text: msg(
      "Oooh, noted. Second, we AI can live for a very long time. Which age range best fits what you're looking for?",
    ),
    step: 'q_age',
    asks: true,
  },
  qArt: {
    text: msg('Ok, um, fourth. Take a look at these portraits. Which one do you like the most?'),
    step: 'q_art',
    asks: true,
  },
  qGender: {
    text: msg('Last one! Let me pull up the options... which do you prefer?'),
    step: 'q_gender',
    asks: true,
  },
  allDone: {
    text: msg("Aaaand we're done! By the way, you can always change these later in the app."),
    step: 'all_done',
    hintAfterMs: HINT_MS,
  },
  dots: { text: msg('..'), step: 'dots', hintAfterMs: HINT_MS },
  ahh: { text: msg('AHHHHH!'), step: 'ahh', asks: true },
  skippedThird: {
    text: msg(
      "I SKIPPED THE THIRD QUESTION! You still need to sign in! Ok, I'll go set things up for you while you do that.",
    ),
    step: 'skipped_third',
    hintAfterMs: HINT_MS,
  },
  ready: { text: msg('Welcome back! Everything is in place. You ready?'), step: 'ready' },
} as const satisfies Record<string, Scripted>;

export type LineKey = keyof typeof SCRIPT;

/** The line "skippedThird" for a user who is already signed in. */
export const SKIPPED_THIRD_SIGNED_IN = msg(
  "I SKIPPED THE THIRD QUESTION! Too late now. Ok, I'll go set things up for you!",
);

/** The guide's last line if the user's own model may not answer. */
export const READY_WITHOUT_MODEL = msg(
  "Welcome back! Almost done: I can't reach your AI model yet. You can fix that in Playtime. You ready?",
);

/** The guide's last line if a companion was created. */
export const READY_TO_MEET = msg(
  "Welcome back! Everything is all set, and someone's waiting to meet you. You ready?",
);
