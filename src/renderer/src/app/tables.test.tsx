// @vitest-environment happy-dom
import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { lazily, loadAhead, TableEntry, usePresent } from './tables';

type Chat = (props: { name: string }) => string;

let arrive = (_: { default: Chat }) => {};
const chatFile = new Promise<{ default: Chat }>((resolve) => {
  arrive = resolve;
});
const table = { home: () => 'Home', chat: lazily(() => chatFile) };

function Stage({ asked }: { asked: { kind: 'home' } | { kind: 'chat'; name: string } }) {
  return (
    <main>
      <TableEntry table={table} place={usePresent(table, asked)} />
    </main>
  );
}

test('the current screen stays until the code of the next one has loaded', async () => {
  const { rerender } = render(<Stage asked={{ kind: 'home' }} />);
  const shown = () => screen.getByRole('main').textContent;
  await act(async () => rerender(<Stage asked={{ kind: 'chat', name: 'Juk' }} />));
  expect(shown()).toBe('Home');
  await act(async () => arrive({ default: ({ name }) => `Chat with ${name}` }));
  expect(shown()).toBe('Chat with Juk');
});

test('the other screens load ahead even if the window is never idle', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('requestIdleCallback', (run: () => void, { timeout }: IdleRequestOptions = {}) => {
    if (timeout) setTimeout(run, timeout);
  });
  const world = lazily(async () => ({ default: () => 'World' }));
  const loading = loadAhead({ world });
  await vi.runAllTimersAsync();
  expect(world.component).toBeDefined();
  await loading;
});
