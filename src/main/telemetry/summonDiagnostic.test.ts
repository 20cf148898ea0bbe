import { expect, test } from 'vitest';
import { bootPhaseProps, buildSummonDiagnostic, type SummonFailure } from './summonDiagnostic';

test('boot phases are measured from the start of the bot, and only those with plain names', () => {
  const marks = { login: 1900, booted: 1400, Custom: 1005 };
  expect(bootPhaseProps({ attemptStartMs: 2000, forkAtMs: 1000, marks })).toEqual({
    boot_fork_ms: 0,
    boot_login_ms: 900,
    boot_booted_ms: 400,
    boot_last_phase: 'login',
  });
});

test('a failure includes its texts without names, except for problems of the game’s setup', () => {
  const failure: SummonFailure = {
    phase: 'connect',
    errorClass: 'LAN_NOT_OPEN',
    errorMessage: 'no world for Zoë at 10.0.0.5',
    exitCode: 1,
    stderrTail: `x${'y'.repeat(3000)}`,
    durationMs: 5,
    backend: 'local',
    playerNames: ['Zoë'],
    game: 'minecraft',
  };
  const context = { world: null, signedIn: false };
  const diagnostic = buildSummonDiagnostic(failure, context);
  expect(diagnostic.error_message).toBe('no world for [player] at [ip]');
  expect(diagnostic.stderr_tail).toBe('y'.repeat(2048));
  expect(buildSummonDiagnostic({ ...failure, phase: 'pre_gate' }, context)).not.toHaveProperty(
    'error_message',
  );
});
