// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { ModalShell } from '../components/ModalShell';
import { useUiStore } from '../stores/uiStore';
import { DialogHost } from './DialogHost';
import { DIALOGS } from './dialogs';
import { lazily } from './tables';

const open = (kind: string, characterId?: string) =>
  useUiStore.getState().openModal({ kind, characterId } as never);

function Games({ onClose }: { onClose: () => void }) {
  return (
    <ModalShell title="Games" onClose={onClose}>
      <button type="button" onClick={() => open('setup')}>
        Set up
      </button>
    </ModalShell>
  );
}

function Setup({ onClose }: { onClose: () => void }) {
  return (
    <ModalShell title="Setup" onClose={onClose}>
      Now
    </ModalShell>
  );
}

function Broken() {
  throw new Error('broken');
}

function Plan({ characterId }: { characterId: string }) {
  const [plan] = useState(`a room for ${characterId}`);
  return plan;
}

Object.assign(DIALOGS, {
  games: lazily(async () => ({ default: Games })),
  setup: Setup,
  broken: Broken,
  plan: Plan,
});

test('the focus moves from dialog to dialog, and returns to the button that opened the first', async () => {
  render(
    <>
      <button type="button" onClick={() => open('games')}>
        Play
      </button>
      <DialogHost />
    </>,
  );
  const press = (name: string) =>
    act(async () => {
      screen.getByText(name).focus();
      fireEvent.click(screen.getByText(name));
    });
  await press('Play');
  expect(document.activeElement).toBe(screen.getByRole('dialog', { name: 'Games' }));
  await press('Set up');
  expect(document.activeElement).toBe(screen.getByRole('dialog', { name: 'Setup' }));
  fireEvent.keyDown(window, { key: 'Escape' });
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(document.activeElement).toBe(screen.getByText('Play'));
});

test('a dialog that fails shows the error in its place, and can be closed', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  render(<DialogHost />);
  act(() => open('broken'));
  expect(screen.getByRole('dialog').textContent).toContain('Try again');
  fireEvent.click(screen.getByText('Close'));
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('an open dialog is reset when its companion changes', () => {
  const { container } = render(<DialogHost />);
  act(() => open('plan', 'ada'));
  act(() => open('plan', 'ben'));
  expect(container.textContent).toBe('a room for ben');
});
