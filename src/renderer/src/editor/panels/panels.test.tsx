// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { AvatarManifest } from '#shared/faces/storedAvatar';
import type { RoomState } from '#shared/rooms/state';
import { testManifest, testState } from '#shared/rooms/testRoom';
import { newWidget, WIDGET_MAX } from '#shared/rooms/widgets/widget';
import { testKez } from '../../link/testKez';
import { openRoom, undoEdit, useEditorStore } from '../editorStore';
import { AvatarPanel } from './AvatarPanel';
import { uploadModel } from './modelUpload';
import { RoomPanel } from './RoomPanel';
import { FurniturePanel } from './SlotSection';
import { WidgetsPanel } from './WidgetsPanel';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const pack = { id: 'cozy', manifest: testManifest(), rev: 1, source: 'bundled' } as const;
const past = () => useEditorStore.getState().history?.past.length;
const room = () => useEditorStore.getState().history?.present as RoomState;

async function open(change?: Partial<RoomState>) {
  testKez({
    kezlinkPacks: async () => [pack],
    kezlinkRoomGet: async (characterId) => ({
      characterId,
      pack,
      saved: true,
      state: testState(change),
    }),
    avatarGet: async () => null,
  });
  await openRoom('juk', () => {});
}

const press = (name: string | RegExp, role = 'button') =>
  fireEvent.click(screen.getByRole(role, { name }));

beforeEach(() => {
  cleanup();
  localStorage.clear();
  useEditorStore.setState({ characterId: null, history: null });
});

test('mixing a colour with a held key adds one undo step and one recent colour', async () => {
  await open();
  render(<FurniturePanel />);
  fireEvent.click(screen.getAllByRole('button', { name: 'Custom color' })[0] as HTMLElement);
  const square = await screen.findByRole('slider', { name: 'Saturation and brightness' });
  for (let times = 0; times < 5; times++) fireEvent.keyDown(square, { key: 'ArrowRight' });
  fireEvent.keyUp(square, { key: 'ArrowRight' });
  const { tint } = room().slots.bed ?? {};
  expect([past(), JSON.parse(localStorage.getItem('kez.kezlinkRecentColors') ?? '')]).toEqual([
    1,
    [tint],
  ]);

  const digits = screen.getByRole('textbox', { name: 'Hex color' });
  const type = (value: string) => {
    fireEvent.change(digits, { target: { value } });
    fireEvent.blur(digits);
  };
  type('12345');
  expect([room().slots.bed?.tint, digits]).toEqual([
    tint,
    expect.objectContaining({ value: tint?.slice(1) }),
  ]);
  type('#ABC');
  expect(room().slots.bed?.tint).toBe('#aabbcc');
  undoEdit();
  expect(room().slots.bed?.tint).toBe(tint);
});

test('the second colour of a pattern follows the first until the user chooses one', async () => {
  await open({ slots: { bed: { id: 'quilt' }, lamp: { id: null } } });
  render(<FurniturePanel />);
  fireEvent.click(screen.getByRole('radio', { name: 'Second color' }));
  const automatic = () => screen.getByRole<HTMLInputElement>('radio', { name: 'Automatic' });
  expect(automatic().checked).toBe(true);
  press('charcoal', 'radio');
  expect([automatic().checked, room().slots.bed?.accent]).toEqual([false, '#33343b']);
  press('Plain', 'radio');
  expect(room().slots.bed?.pattern).toBe('plain');
  expect(screen.queryByRole('radiogroup', { name: 'Colors' })).toBeNull();
});

test('picking a colour stops a light from cycling through all colours', async () => {
  await open({ slots: { bed: { id: null } } });
  render(<FurniturePanel />);
  press('Color cycle', 'radio');
  expect(room().slots.lamp?.cycle).toBe(true);
  press('sage', 'radio');
  expect(room().slots.lamp).toEqual({ id: 'lamp', tint: '#a7b591' });
});

test('choosing the current kind of room again changes nothing', async () => {
  await open({ items: [{ id: 'mug', x: 700, y: 154 }] });
  render(<RoomPanel />);
  press('Cozy', 'radio');
  expect(past()).toBe(0);
  expect(screen.getByRole<HTMLInputElement>('radio', { name: 'Gamer' }).disabled).toBe(true);
});

test('once a room has the most widgets allowed, no more can be added', async () => {
  const widgets = Array.from({ length: WIDGET_MAX - 1 }, (_, at) => newWidget('date', `w${at}`));
  await open({ widgets });
  render(<WidgetsPanel />);
  press('Add');
  press('Text');
  expect(screen.queryByRole('button', { name: 'Add' })).toBeNull();
  fireEvent.change(screen.getByRole('textbox', { name: 'Text' }), { target: { value: 'Home' } });
  screen.getByRole('button', { name: 'Home', expanded: true });
  press('Remove');
  expect(screen.getByRole('button', { name: 'Add' })).toBeTruthy();
});

test('rejects a file that is no archive, and shows the companion as the uploaded model', async () => {
  await open();
  const model = { name: 'Hiyori', entry: 'hiyori.model3.json' } as AvatarManifest;
  const kez = testKez({ avatarImport: async () => model });
  render(<AvatarPanel />);
  await uploadModel('juk', new File([''], 'model.zip.exe'));
  await screen.findByText('That file is not a .zip archive.');
  await uploadModel('juk', new File([''], 'MODEL.ZIP'));
  expect(room().avatar).toEqual({ kind: 'live2d', modelPath: 'hiyori.model3.json' });
  kez.push('onAvatarManifest', { characterId: 'juk', manifest: model });
  await waitFor(() =>
    expect(screen.getByRole<HTMLInputElement>('radio', { name: /Live2D/ }).checked).toBe(true),
  );
});
