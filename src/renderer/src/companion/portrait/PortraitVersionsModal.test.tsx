// @vitest-environment happy-dom
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import { testKez } from '../../link/testKez';
import { PortraitVersionsModal } from './PortraitVersionsModal';

vi.mock('../../link/kez', () => import('../../link/testKez'));

test('the dialog can’t be closed while a chosen photo is being opened', async () => {
  testKez();
  let fail = (_: Error) => {};
  vi.stubGlobal('createImageBitmap', () => new Promise((_, reject) => (fail = reject)));
  const close = vi.fn();
  const mira = { id: 'mira', name: 'Mira', portrait_image: null, metadata: {} } as Character;
  render(<PortraitVersionsModal companion={mira} allowUpload onClose={close} />);
  const chooser = document.querySelector('input[type=file]') as HTMLInputElement;
  fireEvent.change(chooser, {
    target: { files: [new File(['?'], 'a.png', { type: 'image/png' })] },
  });
  const done = screen.getByRole<HTMLButtonElement>('button', { name: 'Done' });
  expect(done.disabled).toBe(true);
  fireEvent.keyDown(document.body, { key: 'Escape' });
  expect(close).not.toHaveBeenCalled();
  await act(async () => fail(new Error('no image')));
  await waitFor(() => expect(done.disabled).toBe(false));
});
