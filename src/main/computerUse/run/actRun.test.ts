/*
 * Plays whole runs of ActRun against a made-up helper, model and screen, and checks how they end.
 * play supplies defaults under which a run keeps clicking until its steps are used up, so each
 * test states only what differs. What the model was asked, which commands reached the helper and
 * which events were reported is recorded in order, for the tests to compare.
 */
import { expect, test, vi } from 'vitest';
import type { ActAction } from '../actions';
import type { Frame } from '../frame';
import type { ActCommand, FocusedElement, UserInput } from '../helper/protocol';
import type { Perception } from '../perception/perceive';
import { ActRun, type Limits, type RunDeps } from './actRun';
import type { Choice, RunEvent, StepState } from './types';

const click: ActAction = { name: 'click', input: { x: 5, y: 5, button: 'left' } };
const typing: ActAction = { name: 'type', input: { text: 'hello' } };
const done: ActAction = { name: 'done', input: { summary: 'opened it' } };

/**
 * Without a thumb, a run of equal clicks goes on to its maximum of steps. The test for a stalled
 * screen passes the same thumb each time.
 */
const frame = (thumb?: string): Frame => ({
  data: '',
  mime: 'image/jpeg',
  width: 100,
  height: 100,
  rect: { x: 0, y: 0, w: 100, h: 100 },
  displayId: 1,
  capturedAt: 0,
  timing: {},
  thumb,
});

interface Scene extends Partial<RunDeps> {
  /** The choices of the vision model. The last one is repeated. */
  choices?: readonly (Choice | ActAction)[];
  /**
   * The mode that the helper reports for its watching. With "none" the run must not act at all.
   */
  watch?: string;
  /**
   * If missing, the helper reports no focus, which stands for an unknown field.
   */
  focused?: Partial<FocusedElement>;
  act?: (command: ActCommand) => Promise<{ ms: number }>;
  limits?: Partial<Limits>;
}

function play({ choices = [click], watch = 'tap', focused, act, limits, ...means }: Scene) {
  const asked: StepState[] = [];
  const acted: ActCommand[] = [];
  const events: RunEvent[] = [];
  const released = vi.fn(async () => {});
  let touch = (_input: UserInput) => {};
  const run: ActRun = new ActRun(
    {
      goal: 'open it',
      // The shared process is 7, which is also the default for the focused element, so a scene
      // needs only `pid: 8` to put the focus into another program.
      place: () => ({ pid: 7, windowId: 1, through: [] }),
      executor: {
        act: async (command) => {
          // Recorded before the command is carried out, so one that never finishes is counted too.
          acted.push(command);
          return act ? act(command) : { ms: 1 };
        },
        cancel: async () => {},
        releaseAll: released,
        watch: async () => ({ mode: watch }),
        onUserInput: (listener) => {
          touch = listener;
          return () => {};
        },
        axFocused: async () =>
          focused && { depth: 0, parent: -1, role: 'AXTextField', pid: 7, ...focused },
      },
      vision: {
        name: 'vision',
        model: 'm',
        async choose(state) {
          asked.push(state);
          // The current request is already in the list, so the first one reads index 0. With two
          // choices, the third request reads index 1 again. An empty list falls back to a click.
          const choice = choices[Math.min(asked.length, choices.length) - 1] ?? click;
          // Only a bare action has a name. It is wrapped as a choice, and anything else is passed
          // on as it is.
          return 'name' in choice ? { action: choice } : choice;
        },
      },
      verify: async () => ({ achieved: true, why: 'it is open' }),
      capture: async () => frame(),
      scope: async () => ({ ok: true }),
      // Scenes replace the defaults above, because `means` is spread after this line.
      onEvent: (event) => void events.push(event),
      ...means,
    },
    { settleMs: 0, maxSteps: 12, ...limits },
  );
  // Looks the listener up at the moment of the call. Returning the variable itself would fix
  // whichever function it holds now and miss a listener registered later.
  return { run, asked, acted, events, released, touch: (input: UserInput) => touch(input) };
}

// Each row has a name, a scene, the expected reason and summary, and the number of commands that
// reach the helper. For a click and then "done" that number is 1, because "done" is no command for
// the helper.
test.each<[string, Scene, string, string, number]>([
  ['is done once a check agrees', { choices: [click, done] }, 'done', 'opened it', 1],
  [
    'gives up if the task is never done',
    { choices: [done], verify: async () => ({ achieved: false, why: 'it is shut.' }) },
    'gave_up',
    'Thought it was done 3 times but it was not: it is shut.',
    0,
  ],
  [
    'does nothing if it can’t notice the user taking over',
    { watch: 'none' },
    'error',
    'Could not watch the mouse and keyboard for the player taking over, so I did not touch anything.',
    0,
  ],
  [
    'never acts outside the shared window',
    { scope: async () => ({ ok: false, reason: 'it is outside' }) },
    'scope',
    'Kept trying to act outside what was shared: it is outside.',
    0,
  ],
  [
    'never types a password',
    { choices: [typing], focused: { subrole: 'AXSecureTextField' } },
    'gave_up',
    'It needs a password typed in, and that is for the player to do.',
    0,
  ],
  [
    'never types into another program',
    { choices: [typing], focused: { pid: 8 } },
    'scope',
    'Kept trying to type outside what was shared: keyboard focus is not in the shared app.',
    0,
  ],
  [
    'never types into an unknown field',
    { choices: [typing] },
    'gave_up',
    'I could not tell which field the typing would go into, so I did not type. The player needs to type it.',
    0,
  ],
  [
    'ends when nothing changes',
    { capture: async () => frame('0a0a') },
    'stalled',
    'The screen stopped responding to what I did, so I gave up after 6 steps.',
    6,
  ],
  [
    'ends after the maximum number of steps',
    {},
    'step_cap',
    'Used all 12 steps without finishing.',
    12,
  ],
  [
    'ends if the model chooses no action',
    { choices: [{ error: 'no action was called' }] },
    'error',
    'Could not work out what to do next.',
    0,
  ],
  [
    'ends if the window has closed',
    { capture: () => Promise.reject(new Error('the shared window is no longer on screen')) },
    'error',
    'Something went wrong: the shared window is no longer on screen',
    0,
  ],
])('a run %s', async (_what, scene, reason, summary, actions) => {
  const { run, acted, released } = play(scene);
  expect(await run.run()).toMatchObject({ reason, summary });
  // In the rows with 0, this proves that the refusal came before anything was touched.
  expect(acted).toHaveLength(actions);
  // Holds for every row, so input is released after errors and after runs without a single command
  // as well.
  expect(released).toHaveBeenCalled();
});

test('a run stops at once when the user touches the mouse or keyboard', async () => {
  // The action never finishes, so the run can't end by itself.
  const { run, touch, acted } = play({ act: () => new Promise(() => {}) });
  const outcome = run.run();
  // Makes sure that the touch falls in the middle of an action.
  await vi.waitFor(() => expect(acted).toHaveLength(1));
  touch({ kind: 'mouse', source: '5', ago: 0 });
  // A second reason to stop, right after the first. The outcome must still name the user's touch.
  run.stop('time_cap');
  expect(await outcome).toMatchObject({
    reason: 'user_input',
    status: 'aborted',
    summary: 'The player took over the mouse or keyboard (mouse), so I stopped.',
  });
});

test('a model that only reads text hands over steps that need a picture', async () => {
  // The entry for typing has no action, as in a real list: whoever picks it must also supply the
  // text.
  const options = [
    { index: 0, kind: 'type', label: 'type text into the focused field' },
    { index: 1, kind: 'ax', label: 'click button "Go"', action: click },
  ] as const;
  // The cast hides that the other fields of Perception are missing. If a run comes to depend on
  // one of them, it has to be added here.
  const perception = { state: '', richness: 9, options } as unknown as Perception;
  // One pick for each of the first three steps. 0.35 is enough for the text model to decide alone,
  // 0.3 is not, and typing is handed over even at a probability of 1. After that the list is
  // empty, and the fourth step gets an error.
  const picks: Choice[] = [
    { index: 1, probs: [0, 0.35] },
    { index: 1, probs: [0, 0.3] },
    { index: 0, probs: [1, 0] },
  ];
  const read = vi.fn(async () => picks.shift() ?? { error: 'no more' });
  const { run, asked, events } = play({
    choices: [{ index: 0 }, { index: 0 }, done],
    perceive: async () => perception,
    text: { name: 'text', model: 't', choose: read },
  });
  expect(await run.run()).toMatchObject({ reason: 'done', steps: 4 });
  // Step 1 is missing, because the text model settled it without the vision model.
  expect(asked.map(({ step }) => step)).toEqual([2, 3, 4]);
  // Keeps only the log lines, since a run reports other events too.
  const logLines = events.flatMap((event) => (event.type === 'log' ? [event.msg] : []));
  expect(logLines).toEqual([
    'text chooser text handed off (p=0.30), asking vision',
    'text chooser text handed off (chose to type), asking vision',
    'text chooser text handed off (no more), asking vision',
  ]);
});

test('lines that the user says during a run are included in the next step', async () => {
  const { run, asked } = play({ choices: [click, done] });
  const outcome = run.run();
  // Added while the run waits at its first `await`, before the model is asked. The blanks around
  // the line must be gone when it arrives.
  run.addPlayerLine(' the blue one ');
  await outcome;
  expect(asked[0]?.playerLines).toEqual(['the blue one']);
  // A line is handed over once and not repeated in later steps.
  expect(asked[1]?.playerLines).toEqual([]);
});
