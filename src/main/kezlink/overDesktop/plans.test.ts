import { expect, test } from 'vitest';
import { planEnter, planExit, type WindowState, type WindowStep } from './plans';

const DISPLAY = { x: 0, y: 0, width: 1920, height: 1080 };
const window: WindowState = {
  platform: 'win32',
  bounds: { x: 100, y: 80, width: 1180, height: 720 },
  maximized: false,
  minimized: false,
  visible: true,
  nativeFullScreen: false,
  resizable: true,
  display: DISPLAY,
  workArea: { ...DISPLAY, height: 1040 },
};
const names = (steps: readonly WindowStep[]) => steps.map((step) => step.do).join(' ');

test.each([
  ['on Windows, beside the taskbar', {}, 'resizable bounds focus', 1040],
  ['without a work area', { workArea: { ...DISPLAY, width: 0 } }, 'resizable bounds focus', 1080],
  [
    'minimized before, and invisible until it is in place',
    { minimized: true, maximized: true },
    'opacity restore unmaximize resizable bounds opacity focus',
    1040,
  ],
  ['on a Mac', { platform: 'darwin' }, 'bounds buttons simpleFullScreen focus', 720],
] as const)('the window covers the desktop: %s', (_where, change, steps, height) => {
  const plan = planEnter({ ...window, ...change });
  expect(names(plan.steps)).toBe(steps);
  expect(plan.steps.find((step) => step.do === 'bounds')).toMatchObject({ bounds: { height } });
  expect(plan.frame).toEqual({ x: 0, y: 0, w: 1920, h: 1080 });
});

test('the window returns to its old place, or is hidden to show the desktop', () => {
  const was = { ...window, maximized: true };
  expect(names(planExit(was, false))).toBe('bounds resizable maximize show focus');
  expect(names(planExit(was, true))).toBe('hide bounds resizable maximizeLater minimize');
  expect(names(planExit({ ...was, platform: 'darwin' }, true))).toBe(
    'hide simpleFullScreen buttons bounds maximizeLater hideApp',
  );
});
