// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import { testKez } from '../../link/testKez';
import { FullArt } from './FullArt';

vi.mock('../../link/kez', () => import('../../link/testKez'));

test('if a picture can’t be saved, the user learns why', async () => {
  testKez({
    charsExportPortrait: async () => {
      throw new Error("ENOSPC: no space left on device, write '/home/ann/Mira.png'");
    },
  });
  const mira = { id: 'mira', name: 'Mira', portrait_image: null, persona: { source: '' } };
  render(<FullArt companion={mira as Character} onClose={() => {}} />);
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  expect((await screen.findByRole('alert')).textContent).toContain('disk is full');
});
