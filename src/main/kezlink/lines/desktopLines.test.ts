import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { KEZLINK_HOST_OFF } from '#shared/entrance/hostStatus';
import { notePlaying } from '../../companions/playing';
import { updateConfig } from '../../config/store';
import { sendDesktopLineTurn } from '../../conversation/desktopLine';
import { freshUserData } from '../../profile/freshUserData';
import { reportDesktopClick } from '../session/desktopRequests';
import { kezlinkLiveCharacter, noteKezlinkCount, sendKezlinkLine } from '../session/live';
import { setStatus } from '../session/status';
import { startDesktopLines } from './desktopLines';

vi.mock('../session/live');
vi.mock('../../conversation/desktopLine');
freshUserData();

const MINUTE = 60_000;
const her = 'c0ffee00-0000-4000-8000-000000000001';
const counted = () => vi.mocked(noteKezlinkCount).mock.calls.map(([key]) => key);
const pass = (minutes: number) => vi.advanceTimersByTimeAsync(minutes * MINUTE);

beforeEach(() => {
  vi.useFakeTimers();
  vi.mocked(kezlinkLiveCharacter).mockReturnValue(her);
  vi.mocked(sendKezlinkLine).mockReturnValue({ expression: 'tag' });
  vi.mocked(sendDesktopLineTurn).mockResolvedValue({ text: 'oh!', face: 'laugh' });
});
afterEach(() => {
  vi.useRealTimers();
  vi.clearAllMocks();
});

test('the companion answers clicks unless she is in a game, or says that she can’t, and speaks first unless silenced', async () => {
  startDesktopLines();
  setStatus({ ...KEZLINK_HOST_OFF, state: 'running', characterId: her });

  const leave = notePlaying(her, 'chess');
  reportDesktopClick(her);
  leave();
  expect(sendDesktopLineTurn).not.toHaveBeenCalled();
  reportDesktopClick(her);
  await pass(0);
  expect(sendKezlinkLine).toHaveBeenCalledExactlyOnceWith(her, 'oh!', 'poke', 'laugh');
  reportDesktopClick(her);
  expect(counted()).toEqual(['poke_occupied', 'poke_ok', 'poke_limited']);

  await updateConfig((config) => ({ ...config, kezlink_deafened: true }));
  await pass(52);
  await expect.poll(counted).toContain('idle_skip_deafened');
  expect(sendKezlinkLine).toHaveBeenCalledTimes(1);
  await updateConfig((config) => ({ ...config, kezlink_deafened: false }));
  await pass(2);
  await expect
    .poll(() => vi.mocked(sendKezlinkLine).mock.lastCall)
    .toEqual([her, 'oh!', 'idle', 'laugh']);

  vi.mocked(sendDesktopLineTurn).mockImplementationOnce(async (_, { onSkip }) => {
    onSkip?.('error', new Error('INVALID_API_KEY'));
    return null;
  });
  reportDesktopClick(her);
  await expect
    .poll(() => vi.mocked(sendKezlinkLine).mock.lastCall)
    .toEqual([her, 'INVALID_API_KEY', 'failure', 'sad']);
  setStatus(KEZLINK_HOST_OFF);
});
