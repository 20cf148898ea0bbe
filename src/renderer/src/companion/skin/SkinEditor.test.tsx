// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { CharacterSchema } from '#shared/character';
import { testKez } from '../../link/testKez';
import { useLateError } from '../../stores/useReport';
import { SkinEditor } from './SkinEditor';

vi.mock('../../link/kez', () => import('../../link/testKez'));
vi.stubGlobal('createImageBitmap', async () => ({}));

const companion = CharacterSchema.parse({
  id: '00000000-0000-4000-8000-000000000001',
  name: 'Tamsin',
  persona: { source: 'Keeps a lighthouse.' },
  created: '2026-01-01',
});
const kez = testKez({ getSkinServerUrl: async () => ({ baseUrl: 'http://127.0.0.1:1' }) });

/** Creates the header of a PNG file with this width and height. */
function pngOf(side: number): File {
  const header = new DataView(new ArrayBuffer(24));
  header.setUint32(0, 0x89504e47);
  for (const at of [16, 20]) header.setUint32(at, side);
  return new File([header], 'skin.png', { type: 'image/png' });
}

test('only a valid skin is accepted, and it stays selected if applying it fails', async () => {
  const onUnsaved = vi.fn();
  const { container } = render(<SkinEditor companion={companion} onUnsaved={onUnsaved} />);
  fireEvent.click(screen.getByRole('radio', { name: 'Upload PNG' }));
  const choose = (file: File) =>
    act(async () => {
      const chooser = container.querySelector('input[type=file]') as HTMLInputElement;
      fireEvent.change(chooser, { target: { files: [file] } });
    });
  const renamed = new File([new Uint8Array(24).fill(0xff)], 'photo.png', { type: 'image/png' });
  for (const file of [renamed, pngOf(12_000)]) {
    await choose(file);
    await screen.findByText(/doesn't look like a Minecraft skin/);
    expect(onUnsaved).toHaveBeenLastCalledWith(false);
  }
  await choose(pngOf(64));
  await vi.waitFor(() => expect(onUnsaved).toHaveBeenLastCalledWith(true));
  kez.applySkin.mockRejectedValueOnce(new Error('The disk is full.'));
  fireEvent.click(screen.getByRole('button', { name: 'Apply skin' }));
  await screen.findByText('The disk is full.');
  expect(onUnsaved).toHaveBeenLastCalledWith(true);
});

test('the in-game username can be changed after the companion failed to join', () => {
  const status = { characterId: companion.id, game: 'minecraft' } as const;
  render(<SkinEditor companion={companion} />);
  const name = screen.getByRole<HTMLInputElement>('textbox', { name: 'In-game username' });
  act(() => kez.push('onStatus', { ...status, kind: 'connecting' }));
  expect(name.disabled).toBe(true);
  act(() => kez.push('onStatus', { ...status, kind: 'error', error: 'NAME_TAKEN' }));
  expect(name.disabled).toBe(false);
});

test('a skin is still being made after its editor has closed, and a failure is reported', async () => {
  const drawn = { ...companion, portrait_image: 'tamsin.png' };
  let fail = (_: Error) => {};
  kez.generateSkin.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  const { unmount } = render(<SkinEditor companion={drawn} />);
  fireEvent.click(screen.getByRole('button', { name: 'Generate Minecraft skin' }));
  unmount();
  render(<SkinEditor companion={drawn} />);
  screen.getByRole('button', { name: 'Making skin…' });
  await act(async () => fail(new Error('The disk is full.')));
  screen.getByRole('button', { name: 'Generate Minecraft skin' });
  expect(useLateError.getState()).toBe('The disk is full.');
});

test('the result of a skin search is ignored after the user has switched to an upload', async () => {
  kez.searchMojangSkin.mockImplementationOnce(async () => {
    await new Promise((resolve) => addEventListener('answer', resolve));
    return { pngBase64: 'AAAA', sha256: '', resolvedUsername: 'Notch' };
  });
  const onUnsaved = vi.fn();
  render(<SkinEditor companion={companion} onUnsaved={onUnsaved} />);
  fireEvent.change(screen.getByRole('textbox', { name: 'Mojang username' }), {
    target: { value: 'Notch' },
  });
  fireEvent.click(screen.getByRole('button', { name: 'Look up' }));
  fireEvent.click(screen.getByRole('radio', { name: 'Upload PNG' }));
  await act(async () => void dispatchEvent(new Event('answer')));
  expect(onUnsaved).toHaveBeenLastCalledWith(false);
});
