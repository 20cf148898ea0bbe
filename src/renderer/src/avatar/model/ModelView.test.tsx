// @vitest-environment happy-dom
import { act, render, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { AvatarManifest } from '#shared/faces/storedAvatar';
import { testKez } from '../../link/testKez';
import { ModelView } from './ModelView';

vi.mock('../../link/kez', () => import('../../link/testKez'));
vi.mock('./live2d/core', () => ({ loadCore: async () => {} }));
const openLive2D = vi.hoisted(() => vi.fn());
vi.mock('./live2d/Live2DModel', () => ({ openLive2D }));

testKez({ avatarModelFiles: async () => [{ path: 'mira.model3.json', bytes: new Uint8Array() }] });

const bare: AvatarManifest = {
  version: 2,
  name: 'Mira',
  entry: 'mira.model3.json',
  importedAt: '2026-12-31T10:00:00.000Z',
  bytes: 1,
  expressions: [{ name: 'hat', file: 'hat.exp3.json' }],
  emotions: {},
};

test('accessories chosen while the model loads are on it when it shows', async () => {
  let show = (_model: unknown) => {};
  openLive2D.mockReturnValue(
    new Promise((resolve) => {
      show = resolve;
    }),
  );
  const view = render(<ModelView characterId="mira" manifest={bare} />);
  await waitFor(() => expect(openLive2D).toHaveBeenCalled());
  const dressed: AvatarManifest = { ...bare, accessories: { hat: true } };
  view.rerender(<ModelView characterId="mira" manifest={dressed} />);
  const wear = vi.fn();
  await act(async () => show({ wear, draw() {}, dispose() {} }));
  expect(wear).toHaveBeenLastCalledWith(dressed);
});
