// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { testManifest, testState } from '#shared/rooms/testRoom';
import { testKez } from '../link/testKez';
import { openRoom, selectItem, useEditorStore } from './editorStore';
import { FurniturePanel } from './panels/SlotSection';
import { RoomAnnouncer } from './stage/RoomAnnouncer';
import { useKeys } from './useKeys';

vi.mock('../link/kez', () => import('../link/testKez'));

function Editor() {
  useKeys();
  return (
    <>
      <FurniturePanel />
      <input aria-label="Words" />
      <RoomAnnouncer />
    </>
  );
}

async function openWithMug() {
  localStorage.clear();
  useEditorStore.setState({ characterId: null, history: null });
  const pack = { id: 'cozy', manifest: testManifest(), rev: 1, source: 'bundled' } as const;
  const state = testState({ items: [{ id: 'mug', x: 700, y: 154 }] });
  testKez({
    kezlinkPacks: async () => [pack],
    kezlinkRoomGet: async (characterId) => ({ characterId, pack, saved: true, state }),
  });
  await openRoom('juk', () => {});
  selectItem(0);
  render(<Editor />);
}

test('the shortcuts work while an option has the focus, but not in a text field', async () => {
  await openWithMug();
  const { getState: now } = useEditorStore;
  const items = () => now().history?.present.items.length;

  const none = screen.getAllByRole('radio', { name: 'None' })[0] as HTMLElement;
  fireEvent.click(none);
  expect(now().history?.past).toHaveLength(1);
  // In a group of options, the arrow keys choose the next one.
  fireEvent.keyDown(none, { key: 'ArrowRight' });
  fireEvent.keyDown(none, { key: 'z', ctrlKey: true });
  expect(now().history?.past).toHaveLength(0);

  fireEvent.keyDown(screen.getByRole('textbox', { name: 'Words' }), { key: 'Delete' });
  expect(items()).toBe(1);
  fireEvent.keyDown(none, { key: 'Delete' });
  expect(items()).toBe(0);
});

test('screen readers announce what the keys change in the room', async () => {
  await openWithMug();
  const reads = (key: string, text: string) => {
    fireEvent.keyDown(document.body, { key, ctrlKey: key === 'z' });
    fireEvent.keyUp(document.body, { key });
    screen.getByText(text);
  };
  reads('ArrowRight', 'Mug moved right');
  reads('Delete', 'Mug removed');
  reads('z', 'Mug added');
  reads('z', 'Mug moved left');
  fireEvent.click(screen.getAllByRole('radio', { name: 'None' })[0] as HTMLElement);
  reads('z', 'Undone');
});
