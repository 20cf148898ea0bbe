// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { testKez } from '../../link/testKez';
import { DstSection } from './DstSection';

vi.mock('../../link/kez', () => import('../../link/testKez'));

test('a failed setup can be tried again in the same place', async () => {
  const found = { kind: 'found', installPath: '/dst', modInstalled: false, enabled: false };
  const kez = testKez({ dstInstallState: async () => found as never });
  render(<DstSection />);
  fireEvent.click(await screen.findByRole('button', { name: 'Add' }));
  await screen.findByText('Setup failed');
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  expect(kez.dstInstall).toHaveBeenCalledTimes(2);
});
