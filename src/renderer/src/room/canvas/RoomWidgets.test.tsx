// @vitest-environment happy-dom
import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { newWidget, type RoomWidget } from '#shared/rooms/widgets/widget';
import type { WidgetEdit } from './props';
import { RoomWidgets } from './RoomWidgets';
import { widgetLocale } from './widgetLocale';

const systemClock = () => new Date();

function show(
  widgets: RoomWidget[],
  { running = true, edit }: { running?: boolean; edit?: WidgetEdit } = {},
) {
  const view = (running: boolean) => (
    <RoomWidgets
      widgets={widgets}
      running={running}
      edit={edit}
      width={1000}
      height={500}
      clock={systemClock}
    />
  );
  const { container, rerender } = render(view(running));
  return {
    text: (id: string) => container.querySelector(`[data-widget-id="${id}"]`)?.textContent,
    style: (id: string) => container.querySelector<HTMLElement>(`[data-widget-id="${id}"]`)?.style,
    run: (running: boolean) => rerender(view(running)),
  };
}

test('a clock changes at each whole minute, and stops while the room is paused', () => {
  vi.useFakeTimers({ now: new Date(2026, 5, 1, 19, 5, 30) });
  const { text, run } = show([newWidget('clock', 'a'), newWidget('progress', 'b')]);
  expect(text('a')).toBe('7:05');
  expect(text('b')).toBe('Today79%');
  act(() => vi.advanceTimersByTime(30_000));
  expect(text('a')).toBe('7:05');
  act(() => vi.advanceTimersByTime(30));
  expect(text('a')).toBe('7:06');
  run(false);
  act(() => vi.advanceTimersByTime(600_000));
  expect(text('a')).toBe('7:06');
  expect(vi.getTimerCount()).toBe(0);
  run(true);
  expect(text('a')).toBe('7:16');
});

test('a text widget needs no timer, and shows its placeholder only in the editor', () => {
  vi.useFakeTimers();
  const line = newWidget('text', 'a');
  expect(show([line]).text('a')).toBe('');
  expect(vi.getTimerCount()).toBe(0);
  const { text, style } = show([line], { edit: { moving: { id: 'a', x: 0.1, y: 0.2 } } });
  expect(text('a')).toBe('Your text here');
  expect(style('a')).toMatchObject({ left: '100px', top: '100px' });
});

test('dates follow the system’s region if its language is the program’s', () => {
  expect(widgetLocale('en', 'en-GB')).toBe('en-GB');
  expect(widgetLocale('en', 'de-DE')).toBe('en-US');
});
