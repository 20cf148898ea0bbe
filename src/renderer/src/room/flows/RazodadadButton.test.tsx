// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { KEZLINK_HOST_OFF } from '#shared/entrance/hostStatus';
import { defaultRoomState } from '#shared/rooms/state';
import { testKez } from '../../link/testKez';
import { useKezlinkStore } from '../../stores/kezlinkStore';
import { useUiStore } from '../../stores/uiStore';
import { useFlowStore } from './flowStore';
import { introSeen } from './profileFlags';
import { RazodadadButton } from './RazodadadButton';

vi.mock('../../link/kez', () => import('../../link/testKez'));

test('a double click lets the companion move in, and doesn’t open the editor', async () => {
  const status = { ...KEZLINK_HOST_OFF, state: 'starting', characterId: 'mira' } as const;
  testKez({
    kezlinkRoomGet: async (characterId) => ({
      characterId,
      saved: true,
      state: defaultRoomState(),
      pack: null,
    }),
    kezlinkHostStart: async () => {
      useKezlinkStore.setState({ status });
      return status;
    },
  });
  introSeen.set();
  useKezlinkStore.setState({ availability: { supported: true, enabled: true, dev: false } });
  render(<RazodadadButton characterId="mira" name="Mira" />);
  const button = screen.getByRole('button', { name: 'RazodAdad (beta)' });
  fireEvent.click(button, { detail: 1 });
  await screen.findByRole('button', { pressed: true });
  await vi.waitFor(() => expect(useFlowStore.getState().isMoving).toBe(false));
  fireEvent.click(button, { detail: 2 });
  expect(useUiStore.getState().view.kind).not.toBe('room-editor');
  fireEvent.click(button, { detail: 1 });
  expect(useUiStore.getState().view.kind).toBe('room-editor');
});
