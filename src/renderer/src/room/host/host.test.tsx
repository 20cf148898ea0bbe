// @vitest-environment happy-dom
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { followCompanionLines, lineTimes, useCompanionLine } from './companionLines';
import { HostDock } from './HostDock';
import { arrive, followHost, useHost } from './hostStore';
import { placeBubble } from './SpeechBubble';
import { pushFromHost, roomHost } from './testHost';

vi.mock('./roomHost', () => import('./testHost'));
vi.mock('../../link/kez', () => import('../../link/testKez'));

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
});
afterEach(cleanup);

const report = { played: false, reduced: false, kind: null };

test('shows the companion if no instruction arrives, and reports her arrival', () => {
  followHost();
  expect(roomHost.ready).toHaveBeenCalled();
  vi.advanceTimersByTime(4000);
  expect(useHost.getState().arrival).toEqual({ mode: 'show', trigger: 'restore' });
  arrive(report);
  pushFromHost('onArrival', { mode: 'wait', trigger: 'move_in' });
  expect(roomHost.arrived).toHaveBeenCalledTimes(1);
  pushFromHost('onArrival', { mode: 'enter', trigger: 'move_in' });
  expect(roomHost.arrived).toHaveBeenCalledTimes(2);
  expect(useHost.getState().arrival?.mode).toBe('show');
});

test('shows a line’s bubble and facial expression for longer than the companion speaks', () => {
  expect([10, 50, 200].map(lineTimes)).toEqual([
    { speak: 1200, bubble: 3500, face: 3500 },
    { speak: 2750, bubble: 5500, face: 5500 },
    { speak: 5000, bubble: 9000, face: 9000 },
  ]);
  followCompanionLines();
  useHost.setState({ fps: 30 });
  const line = {
    id: 1,
    text: 'Hm, a bear',
    kind: 'idle',
    emotion: 'happy',
    face: 'smirk',
  } as const;
  pushFromHost('onLine', line);
  expect(useCompanionLine.getState()).toMatchObject({ line, speaking: true, emotion: 'happy' });
  vi.advanceTimersByTime(1200);
  expect(useCompanionLine.getState()).toMatchObject({
    speaking: false,
    emotion: null,
    face: 'smirk',
  });
  vi.advanceTimersByTime(2300);
  expect(useCompanionLine.getState()).toMatchObject({ line: null, face: 'neutral' });

  pushFromHost('onLine', { ...line, id: 2, kind: 'failure', text: 'INVALID_API_KEY: 401' });
  expect(useCompanionLine.getState().line?.text).toContain("didn't accept your key");
  useHost.setState({ fps: 0 });
  expect(useCompanionLine.getState()).toMatchObject({
    line: null,
    speaking: false,
    face: 'neutral',
  });
});

test('puts the speech bubble above the companion’s head, or over her if there is no room', () => {
  const area = { x: 0, y: 20, w: 1000, h: 700 };
  const her = { x: 400, y: 300, w: 200, h: 400 };
  expect(placeBubble(her, { w: 300, h: 40 }, area)).toEqual({ left: 350, top: 246, tail: 150 });
  expect(placeBubble({ ...her, y: 60 }, { w: 300, h: 40 }, area).top).toBe(74);
  expect(placeBubble({ ...her, x: 0 }, { w: 300, h: 40 }, area)).toMatchObject({
    left: 12,
    tail: 88,
  });
  expect(placeBubble(her, { w: 1200, h: 40 }, area).left).toBe(12);
});

const press = (id: 'edit' | 'deafen' | 'moveout' | 'later') =>
  act(() => pushFromHost('onDockPress', id));
const pass = (ms: number) => act(() => vi.advanceTimersByTime(ms));

test('asks before the companion moves out', () => {
  useHost.setState({ dock: { deafened: true, offer: 'none' } });
  const { container } = render(
    <HostDock workArea={{ x: 0, y: 0, w: 800, h: 600 }} name="Juk" isPlain={false} />,
  );
  press('moveout');
  screen.getByText('Move out?');
  pass(4000);
  expect(screen.queryByText('Move out?')).toBeNull();
  press('moveout');
  press('edit');
  screen.getByText('Opening the room editor');
  press('moveout');
  press('moveout');
  press('deafen');
  screen.getByText('Idle lines on');
  expect(roomHost.dockAction.mock.calls).toEqual([['edit'], ['moveout'], ['deafen']]);
  expect(container.querySelector('[data-dock-awake="1"] [data-dock-pressed]')).not.toBeNull();
  pass(2600);
  expect(container.querySelector('[data-dock-awake="0"]')).not.toBeNull();
});

test('tells a user who postpones decorating where the brush is', () => {
  useHost.setState({ dock: { deafened: false, offer: 'prompt' } });
  render(<HostDock workArea={{ x: 0, y: 0, w: 800, h: 600 }} name="Juk" isPlain={false} />);
  screen.getByText("Decorate Juk's room together?");
  press('later');
  act(() => useHost.setState({ dock: { deafened: false, offer: 'none' } }));
  screen.getByText('Decorate anytime with the brush.');
});
