/*
 * Checks that repeated scans are tracked only when their result changes, and that the stages of a
 * wizard run become start, ok and fail events. The mocked capture records the events.
 */
import { expect, test, vi } from 'vitest';
import { capture } from './analytics';
import { observeWizardProgress, trackMcScan } from './gameSetup';

vi.mock('./analytics', () => ({ capture: vi.fn() }));
/**
 * Empties the recorded calls while reading them, so each use sees only the events since the last
 * one.
 */
const events = () =>
  vi
    .mocked(capture)
    .mock.calls.splice(0)
    .map(([, props]) => props ?? {});

test('a scan is tracked once, and again if its result changes', () => {
  const others = { otherLaunchers: ['prism'], bedrock: true, launcherInstalled: false };
  trackMcScan([], others);
  trackMcScan([], others);
  trackMcScan([{ kind: 'vanilla' }], others);
  expect(events()).toMatchObject([
    { found: 'other_launcher', error_code: 'MC_SCAN_OTHER_LAUNCHER', store: 'prism' },
    { found: 'java', outcome: 'ok', launchers: 'prism,vanilla' },
  ]);
});

test('a run of the wizard is tracked step by step, up to its failure', () => {
  const passed: string[] = [];
  const observe = observeWizardProgress(
    ({ stage }) => void passed.push(stage),
    () => 'vanilla',
  );
  const run = (...stages: string[]) => {
    for (const stage of stages) {
      observe({ installId: 'a', stage, error: 'FABRIC_FAILED', message: 'EBUSY: locked' });
    }
    return events().map(({ step, outcome }) => `${step} ${outcome}`);
  };
  const start = ['queued', 'fabric-downloading', 'fabric-installing', 'mods-linking'];
  // Five stages give these four events and two at the end: fabric-installing belongs to the step
  // already started, and mods-linking both ends fabric and starts mods_link.
  const steps = ['wizard start', 'fabric start', 'fabric ok', 'mods_link start'];
  expect(run(...start, 'done')).toEqual([...steps, 'mods_link ok', 'wizard ok']);
  // The same installId can run again because the first run was forgotten when it was done.
  expect(run(...start, 'failed')).toEqual([...steps, 'mods_link fail', 'wizard fail']);
  // The listener gets every stage of both runs, twice five, including those that lead to no event.
  expect(passed).toHaveLength(10);
});
